#pragma once
#include <vector>

#include "engine/base/AnimationCurve.h"
#include "engine/base/Type.h"
#include "engine/base/Vector.h"

namespace game {
using namespace engine;

struct EngineConfig {
    float MaxMotorTorque = 150;              // N m, for all driven wheels together, before the gears
    AnimationCurve MotorTorqueFromRpmCurve;  // its share, by thousands of revolutions per minute
    float MaxRPM = 7000, MinRPM = 700;
    float RPMEngineToRPMWheelsFast = 15;  // 1/s: how fast it revs up …
    float RPMEngineToRPMWheelsSlow = 4;   // … and changes in any other case
    float SpeedLimit = 0;                 // m/s at which it stops pulling; 0: none
    float CutOffRPM = 6800;               // above this it cuts out …
    float TargetCutOffRPM = 6400;         // … until it is down to this
    float CutOffTime = 0.1f;              // s
    bool EnableTurbo = false;
    float TurboIncreaseSpeed = 3, TurboDecreaseSpeed = 10;  // 1/s
    float TurboAdditionalTorque = 0.2f;                     // share
    bool EnableBoost = false;
    float BoostAmount = 2;             // s
    float BoostAdditionalPower = 1;    // share
    float ProbabilityBackfire = 0.2f;  // at each cut-off and upshift
    float RPMToNextGear = 6500;
    float RPMToPrevGearDiff = 500;  // it shifts down if the revs would then be this far below RPMToNextGear

    DESCRIBED(EngineConfig)
};

struct SteerConfig {
    float MaxSteerAngle = 25;  // degrees
    bool EnableSteerLimit = true;
    AnimationCurve SteerLimitCurve;  // remaining share of the steering, by m/s
    // Degrees per second, by the degrees between the wheels and the direction of travel. The second is for when the
    // wheels turn away from it to catch a slide.
    AnimationCurve SteerChangeSpeedToVelocity, SteerChangeSpeedFromVelocity;
    float MaxVelocityAngleForHelp = 120;       // degrees; the car doesn't help in wilder slides
    float MinSpeedForHelp = 1.5f;              // m/s
    float HelpDriftIntensity = 0.8f;           // share of the slide that the wheels follow automatically
    AnimationCurve HandBrakeAngularHelpCurve;  // push into the turn, by its rate in rad/s
    AnimationCurve DriftResistanceCurve;       // push against a slide, by the turn's signed rate in rad/s
    float MaxSpeedForMaxAngularHelp = 20;      // m/s at which both reach full strength
    Vector2 DriftLimitAngle{0};                // the largest slide in degrees, at high and at low speed; 0: no limit
    float MaxSpeedForDriftLimit = 30;          // m/s up to which the second applies
    float ABS = 0;                             // above 0, the brakes release instead of locking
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
