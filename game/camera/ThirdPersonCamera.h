#pragma once
#include "engine/camera/FreeLookCamera.h"
#include "game/camera/AbstractCamera.h"

namespace game {

/// Circles its target on three rings.
class ThirdPersonCamera : public AbstractCamera {
public:
    Vector2 AxisRotations() const override;  // degrees round the target, and 0 to 1 from the lowest ring to the highest
    void SetAxisRotations(Vector2 rotations) override;
    Vector2 AxisRotationsInput() const override;
    void SetAxisRotationsInput(Vector2 input) override;
    engine::FreeLookCamera* FreeLookCamera() const override { return _freeLook.Get(); }
    IThirdPersonCameraConfig* Config() const override { return _config; }
    void SetConfig(IThirdPersonCameraConfig* config) override;
    Vector3 Damping() const override;
    void SetDamping(Vector3 damping) override;
    void SetLookDirection(Vector2 direction) override;
    /// Turns until the target is in view, or nearly so.
    void MoveTargetToFrame(Transform* target, Vector3 directionToTarget, float duration) override;

protected:
    RigCamera* Rig() const override { return _freeLook.Get(); }

private:
    bool IsOnScreen(const Transform& target) const;

    Ref<engine::FreeLookCamera> _freeLook;  // none: the one on this object
    float _deadZoneX = 0, _deadZoneY = 0;   // a target in this central part of the screen counts as seen, 0..1
    float _frameAngle = 20;                 // degrees
    IThirdPersonCameraConfig* _config = nullptr;

    DESCRIBED(ThirdPersonCamera)
};

}  // namespace game
