#pragma once

namespace game {

/// Settings that developers can change while playing.
struct EnemyAISettings {
    inline static bool PlayerCanTakeDamage = true;
    inline static bool IsManualAimingAvailable = true;
    inline static float RpgHoldToShootDuration = 0.5f;  // s
    inline static float LookAtCarForwardSpeed = 5;
    inline static float LookAtCarBackwardsSpeed = 5;
    inline static float ResetRotationWhenNoInputDuring = 2;  // s
    inline static float ResetRotationWhenNoInputSpeed = 2;
    inline static float RotateCameraWhenMovingBackwardsDelay = 6;  // s
};

}  // namespace game
