#pragma once
#include <vector>

#include "engine/base/AnimationCurve.h"
#include "engine/base/Type.h"
#include "engine/base/Vector.h"

namespace game {
using namespace engine;

struct EngineConfig {
    float MaxMotorTorque = 150;              // N m, of all driven wheels together, before the gears
    AnimationCurve MotorTorqueFromRpmCurve;  // its share, by thousands of revolutions per minute
    float MaxRPM = 7000, MinRPM = 700;
    float RPMEngineToRPMWheelsFast = 15;  // 1/s: how quickly it revs up …
    float RPMEngineToRPMWheelsSlow = 4;   // … and everything else
    float SpeedLimit = 0;                 // m/s at which it gives nothing more; 0: none
    float CutOffRPM = 6800;               // above this it cuts out …
    float TargetCutOffRPM = 6400;         // … towards this
    float CutOffTime = 0.1f;              // s
    bool EnableTurbo = false;
    float TurboIncreaseSpeed = 3, TurboDecreaseSpeed = 10;  // 1/s
    float TurboAdditionalTorque = 0.2f;                     // share
    bool EnableBoost = false;
    float BoostAmount = 2;             // s
    float BoostAdditionalPower = 1;    // share
    float ProbabilityBackfire = 0.2f;  // at each cut-off and shift up
    float RPMToNextGear = 6500;
    float RPMToPrevGearDiff = 500;  // so far below that, after the shift, it shifts down

    DESCRIBED(EngineConfig)
};

struct SteerConfig {
    float MaxSteerAngle = 25;  // degrees
    bool EnableSteerLimit = true;
    AnimationCurve SteerLimitCurve;  // share of the steering that is left, by m/s
    // Degrees per second, by the degrees between the wheels and where the car goes: usually, and while a slide is
    // caught and the wheels turn away from it.
    AnimationCurve SteerChangeSpeedToVelocity, SteerChangeSpeedFromVelocity;
    float MaxVelocityAngleForHelp = 120;       // degrees; in wilder slides the car helps no more
    float MinSpeedForHelp = 1.5f;              // m/s
    float HelpDriftIntensity = 0.8f;           // share of the slide that the wheels follow by themselves
    AnimationCurve HandBrakeAngularHelpCurve;  // push into the turn, by the turn's rad/s
    AnimationCurve DriftResistanceCurve;       // push against a slide, by the turn's signed rad/s
    float MaxSpeedForMaxAngularHelp = 20;      // m/s from which both push in full
    Vector2 DriftLimitAngle{0};                // degrees a slide may reach: at high speed, and at low; 0: any
    float MaxSpeedForDriftLimit = 30;          // m/s up to which the second counts
    float ABS = 0;                             // above 0: the brakes let go rather than lock
    float TCS = 0;

    DESCRIBED(SteerConfig)
};

struct GearboxConfig {
    float ChangeUpGearTime = 0.3f, ChangeDownGearTime = 0.2f;  // s without drive
    bool AutomaticGearBox = true;
    std::vector<float> GearsRatio;  // first gear first
    float MainRatio = 0;
    bool HasRGear = true;
    float ReversGearRatio = 0;  // above 0

    DESCRIBED(GearboxConfig)
};

}  // namespace game
