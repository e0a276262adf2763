#pragma once
#include "engine/camera/RigBrain.h"
#include "game/camera/AbstractCameraManager.h"
#include "game/camera/ThirdPersonCameraConfig.h"

namespace engine {
class Camera;
}

namespace game {

/// How a camera changes with the player's speed.
struct SingleCameraConfig {
    bool isFastUpdate = false;
    Vector2 FOV{60, 70};  // degrees; at rest and at full speed
    ThirdPersonCameraConfig OrbitsConfigSlow, OrbitsConfigFast;

    float GetFov(float normalizedSpeed) const;
    float GetHeight(float currentY, bool isSlow) const;  // m, between the lowest and the highest ring
    float GetYFromHeight(float height, bool isSlow) const;

    DESCRIBED(SingleCameraConfig)
};

/// All cameras render through the single main camera.
class SingleCameraManager : public AbstractCameraManager {
public:
    bool IsRenderingActive() const override;
    void SetIsRenderingActive(bool isActive) override;
    IThirdPersonCamera* GetCamera(CameraType cameraType) const override;
    void SetCamera(CameraType cameraType) override;
    void SetCameraDamping(CameraType /*type*/, Vector3 /*damping*/, bool /*setImmediately*/) override {}
    void CompleteCurrentBlend() override;
    void SetCurrentFOV(float /*fov*/) override {}

protected:
    void WakeUp() override;
    void OnStart() override { CacheCamera(); }
    bool CanSetNextCameraAxisRotations(CameraType, CameraType) const override { return false; }
    const Transform& ReferencePose() const override;

private:
    void CacheCamera() const;

    Ref<RigBrain> _cameraRigBrain;  // none: the main camera's
    SingleCameraConfig _currentGameCameraConfig;
    mutable Ref<Camera> _cachedCamera;

    DESCRIBED(SingleCameraManager)
};

}  // namespace game
