#pragma once
#include "engine/camera/SingleCamera.h"
#include "game/camera/AbstractCamera.h"

namespace game {

class IThirdPersonCameraConfig;

/// One rig camera with a body and an aim. It stores rings and damping without using them.
class AbstractVirtualCamera : public AbstractCamera {
public:
    Vector2 AxisRotations() const override;
    void SetAxisRotations(Vector2 rotations) override;
    Vector2 AxisRotationsInput() const override;
    void SetAxisRotationsInput(Vector2 input) override;
    void SetCameraDistance(float distance) override;
    SingleCamera* VirtualCamera() const override { return _virtualCamera.Get(); }
    IThirdPersonCameraConfig* Config() const override { return _config; }
    void SetConfig(IThirdPersonCameraConfig* config) override { _config = config; }
    Vector3 Damping() const override { return _damping; }
    void SetDamping(Vector3 damping) override { _damping = damping; }

protected:
    RigCamera* Rig() const override { return _virtualCamera.Get(); }

private:
    PointOfView* Pov() const;

    Ref<SingleCamera> _virtualCamera;  // none: the one on this object
    IThirdPersonCameraConfig* _config = nullptr;
    Vector3 _damping{0};

    DESCRIBED(AbstractVirtualCamera)
};

/// A camera that the player turns directly.
class ThirdPersonVirtualCamera : public AbstractVirtualCamera {
    DESCRIBED(ThirdPersonVirtualCamera)
};
/// A camera that looks in the same direction as its target.
class ThirdPersonFollowCamera : public AbstractVirtualCamera {
public:
    Vector2 AxisRotations() const override { return Vector2{0}; }
    void SetAxisRotations(Vector2 /*rotations*/) override {}
    Vector2 AxisRotationsInput() const override { return Vector2{0}; }
    void SetAxisRotationsInput(Vector2 /*input*/) override {}

private:
    DESCRIBED(ThirdPersonFollowCamera)
};

}  // namespace game
