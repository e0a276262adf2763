#pragma once
#include "engine/base/Event.h"
#include "engine/base/Type.h"
#include "engine/base/Vector.h"

namespace engine {
class CharacterController;
class SceneObject;
class Transform;
}  // namespace engine

namespace game {
using namespace engine;

struct CharacterControllerConfig {
    Vector3 center{0};  // of the capsule, relative to the body
    float radius = 0;
    float height = 0;

    DESCRIBED(CharacterControllerConfig)
};

/// A unit's position, and the only way to move it.
class IUnitBody {
public:
    virtual ~IUnitBody() = default;
    virtual Event<SceneObject*>& CollisionEnterInvoked() = 0;
    virtual engine::Transform* Transform() const = 0;  // nullptr once destroyed, like the controller
    virtual Vector3 Forward() const = 0;
    virtual void SetForward(Vector3 forward) = 0;
    virtual Vector3 Up() const = 0;
    virtual Vector3 ColliderCenter() const = 0;
    virtual Vector3 AimPoint() const = 0;
    virtual Vector3 Position() const = 0;  // of the feet; zero once destroyed
    virtual Vector3 StartFallingPosition() const = 0;
    virtual engine::CharacterController* CharacterController() const = 0;
    virtual bool IsGrounded() const = 0;
    virtual bool TouchesGround() const = 0;  // felt by its own capsule, rather than by a probe
    virtual float Radius() const = 0;
    virtual void SetRadius(float radius) = 0;
    virtual float Height() const = 0;
    virtual Vector3 Velocity() const = 0;  // m/s
    virtual void SetVelocity(Vector3 velocity) = 0;
    virtual float CalculatedMaxFallSpeed() const = 0;  // m/s; 0 without gravity
    virtual bool Gravity() const = 0;
    virtual void SetGravity(bool gravity) = 0;
    virtual Vector3 DetectedGroundPosition() const = 0;
    virtual void SetDetectedGroundPosition(Vector3 position) = 0;

    virtual void SetColliderSize(const CharacterControllerConfig& cfg) = 0;
    virtual void RestoreCollider() = 0;
    virtual void ApplyVelocity(float deltaTime) = 0;
    virtual void ApplyVerticalVelocity(float deltaTime) = 0;
    virtual void ApplyGravity(float deltaTime) = 0;
    virtual void ForceMoveTo(Vector3 position) = 0;                       // covers the whole distance at once
    virtual void MoveWithRoot(Vector3 rootPosition, Vector3 offset) = 0;  // follows an animation's root horizontally
    virtual void MoveTo(Vector3 newPosition) = 0;                         // this frame's share of the distance
    virtual void Move(Vector3 offset) = 0;
    virtual void MoveBodyToAnimator() = 0;
    virtual void MoveAnimatorToBody() = 0;
    virtual void MoveToAnimator() = 0;
};

}  // namespace game
