#pragma once
#include <span>

#include "engine/base/Vector.h"

namespace engine {
class FreeLookCamera;
class SingleCamera;
class Transform;
}  // namespace engine

namespace game {
using namespace engine;

class IThirdPersonCameraConfig;

class IBaseCamera {
public:
    virtual ~IBaseCamera() = default;
    virtual float FOV() const = 0;  // degrees
    virtual void SetFOV(float fov) = 0;
};
class ICamera : public IBaseCamera {
public:
    virtual Transform* GetTransform() const = 0;
    virtual void Reset() = 0;
    virtual void SetFollowTarget(Transform* target) = 0;
    virtual void SetTargets(std::span<Transform* const> targets) = 0;
    virtual void ClearTargets() = 0;
    virtual Vector2 AxisRotations() const = 0;  // round the target, and up
    virtual void SetAxisRotations(Vector2 rotations) = 0;
    virtual bool IsActive() const = 0;
    virtual void SetIsActive(bool isActive) = 0;
    virtual void SetCameraDistance(float distance) = 0;
};
class IThirdPersonCamera : public ICamera {
public:
    virtual IThirdPersonCameraConfig* Config() const = 0;
    virtual Transform* FollowedTarget() const = 0;  // nullptr: none
    virtual bool EnabledInput() const = 0;
    virtual void SetEnabledInput(bool enabled) = 0;
    virtual Vector2 AxisRotationsInput() const = 0;
    virtual void SetAxisRotationsInput(Vector2 input) = 0;
    virtual Vector2 Forward() const = 0;  // x and z of the world, length 1
    virtual Vector3 Position() const = 0;
    virtual engine::FreeLookCamera* FreeLookCamera() const = 0;  // this camera, or else the next one
    virtual SingleCamera* VirtualCamera() const = 0;
    virtual Vector3 Damping() const = 0;
    virtual void SetDamping(Vector3 damping) = 0;
    virtual void SetLookDirection(Vector2 direction) = 0;
    virtual void MoveTargetToFrame(Transform* target, Vector3 directionToTarget, float duration) = 0;
    virtual void SetConfig(IThirdPersonCameraConfig* config) = 0;
    virtual void Shake(float scale) = 0;
    virtual void Shake(float scale, float duration) = 0;
};

}  // namespace game
