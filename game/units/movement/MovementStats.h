#pragma once
#include "engine/base/Type.h"

namespace game {
using namespace engine;

struct MovementSpeed {
    float movementSmooth = 6;      // how quickly it follows input and sprinting, per second
    float animationSmooth = 0.2f;  // damping of the animator's locomotion, seconds
    float rotationSpeed = 20;      // turn factor, per second
    bool walkByDefault = false;
    /// The maximum input magnitude for the animator: 0.5 walks, 1 runs, 1.5 sprints.
    float GetAnimatorMaxSpeed(bool isSprinting) const {
        return walkByDefault ? (isSprinting ? 1.0f : 0.5f) : (isSprinting ? 1.5f : 1.0f);
    }

    DESCRIBED(MovementSpeed)
};

/// How a kind of unit moves. Speeds are in m/s.
struct MovementStats {
    MovementSpeed freeMovement;
    MovementSpeed strafeMovement;
    float walkSpeed = 3;
    float runSpeed = 6;
    float aimWalkSpeed = 3;
    float aimRunSpeed = 6;
    float rotateAcceleration = 0;  // for gradual turns, degrees per second
    float movementSpeedFading = 0.2f;
    float movementSpeedAcceleration = 0.2f;
    bool useLeanMovementAnim = true;  // lean into turns while moving
    float leanSmooth = 0.05f;         // its damping, seconds
    bool useTurnOnSpotAnim = true;
    float turnOnSpotSmooth = 0.01f;  // its damping, seconds

    DESCRIBED(MovementStats)
};

}  // namespace game
