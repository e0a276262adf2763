#include "game/vehicles/simulation/CarConfigs.h"

namespace game {

DESCRIBE(EngineConfig, MaxMotorTorque, MotorTorqueFromRpmCurve, MaxRPM, MinRPM, RPMEngineToRPMWheelsFast,
         RPMEngineToRPMWheelsSlow, SpeedLimit, CutOffRPM, TargetCutOffRPM, CutOffTime, EnableTurbo, TurboIncreaseSpeed,
         TurboDecreaseSpeed, TurboAdditionalTorque, EnableBoost, BoostAmount, BoostAdditionalPower, ProbabilityBackfire,
         RPMToNextGear, RPMToPrevGearDiff)
DESCRIBE(SteerConfig, MaxSteerAngle, EnableSteerLimit, SteerLimitCurve, SteerChangeSpeedToVelocity,
         SteerChangeSpeedFromVelocity, MaxVelocityAngleForHelp, MinSpeedForHelp, HelpDriftIntensity,
         HandBrakeAngularHelpCurve, DriftResistanceCurve, MaxSpeedForMaxAngularHelp, DriftLimitAngle,
         MaxSpeedForDriftLimit, ABS, TCS)
DESCRIBE(GearboxConfig, ChangeUpGearTime, ChangeDownGearTime, AutomaticGearBox, GearsRatio, MainRatio, HasRGear,
         ReversGearRatio)

}  // namespace game
