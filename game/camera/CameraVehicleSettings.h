#pragma once

namespace game {

/// How the camera behind a car reacts to its speed; can be tuned while playing.
struct CameraVehicleSettings {
    inline static float AccelerationGForceMultiplier = 10, BrakeGForceMultiplier = 5;  // m back and forwards, per m/s
    inline static float GForceSmoothTime = 0.4f;                                       // s
    inline static bool EnableTilt = true;
    inline static float AccelerationTiltMultiplier = 5, BrakeTiltMultiplier = 15;        // degrees per m/s
    inline static float VelocityMinSpeedOffsetY = 0, VelocityMinSpeedOffsetZ = 0;        // m, when standing still
    inline static float VelocityMaxSpeedOffsetY = -1, VelocityMaxSpeedOffsetZ = 2;       // m, at full speed
    inline static float VelocityMaxSpeed = 100;                                          // m/s
    inline static float VelocityMinFOV = 40, VelocityMaxFOV = 70;                        // degrees
    inline static float VelocityMaxSpeedFOV = 100;                                       // m/s
    inline static float IncreaseSpeedUpValueSpeed = 5, DecreaseSpeedUpValueSpeed = 1;    // 1/s
    inline static float AdditionalFowInSpeedUp = 40;                                     // degrees
    inline static float AdditionalOffsetInSpeedUpY = 0, AdditionalOffsetInSpeedUpZ = 2;  // m
};

}  // namespace game
