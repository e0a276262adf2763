#pragma once
#include "engine/base/Ref.h"
#include "engine/base/Type.h"
#include "engine/loop/Routine.h"
#include "engine/scene/Component.h"
#include "game/camera/IThirdPersonCamera.h"

namespace engine {
class RigCamera;
class TargetGroup;
}  // namespace engine

namespace game {
using namespace engine;

class ICoroutineContainer;

/// One of the player's cameras: a rig camera as the game sees it. Anything that a kind of camera can't do is ignored.
class AbstractCamera : public Component, public IThirdPersonCamera {
public:
    Transform* GetTransform() const override;
    float FOV() const override;
    void SetFOV(float fov) override;
    void Reset() override;
    void SetFollowTarget(Transform* target) override;
    void SetTargets(std::span<Transform* const> targets) override;
    void ClearTargets() override;
    bool IsActive() const override;
    void SetIsActive(bool isActive) override;
    void SetCameraDistance(float /*distance*/) override {}
    Transform* FollowedTarget() const override { return _unitTarget.Get(); }
    bool EnabledInput() const override { return _enableInput; }
    void SetEnabledInput(bool enabled) override;
    Vector2 Forward() const override;
    Vector3 Position() const override;
    engine::FreeLookCamera* FreeLookCamera() const override { return nullptr; }
    SingleCamera* VirtualCamera() const override { return nullptr; }
    void SetLookDirection(Vector2 /*direction*/) override {}
    void MoveTargetToFrame(Transform* /*target*/, Vector3 /*directionToTarget*/, float /*duration*/) override {}
    /// Only works if the rig camera's object has a CameraShake.
    void Shake(float scale) override;
    void Shake(float scale, float duration) override;

    /// Turns it within `duration` seconds, the shorter way round; the player can't turn it meanwhile.
    void RotateToAngle(float duration, Vector2 from, Vector2 to);

protected:
    virtual RigCamera* Rig() const = 0;
    void OnDestroyed() override;

    bool _enableInput = true;

private:
    Routine Rotate(float duration, Vector2 from, Vector2 to, bool isWrapped);

    Ref<TargetGroup> _targetGroup;  // the group it frames, if it frames several things
    Vector2 _baseRotation{0};       // the rotation after a reset
    ICoroutineContainer* _rotation = nullptr;
    Ref<Transform> _unitTarget;

    DESCRIBED(AbstractCamera)
};

}  // namespace game
