#pragma once
#include "engine/base/Type.h"

namespace engine {

/// An angle or a share controlled by the player's input.
struct RigAxis {
    float Value = 0;
    float Input = 0;  // -1..1; more is faster
    float Min = -180, Max = 180;
    bool Wraps = true;         // continues from Max at Min; otherwise it stops there
    float MaxSpeed = 300;      // per second at an input of 1
    float SpeedUpTime = 0.1f;  // s
    float SlowDownTime = 0.1f;

    RigAxis() = default;
    /// An axis that stops at its ends.
    RigAxis(float value, float min, float max, float maxSpeed)
        : Value(value), Min(min), Max(max), Wraps(false), MaxSpeed(maxSpeed) {}
    void Step(float seconds);

private:
    float _speed = 0;

    DESCRIBED(RigAxis)
};

}  // namespace engine
