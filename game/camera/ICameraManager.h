#pragma once
#include "engine/base/Event.h"
#include "engine/base/Vector.h"
#include "game/camera/CameraType.h"

namespace engine {
class RigCamera;
class Transform;
}  // namespace engine

namespace game {
using namespace engine;

class IThirdPersonCamera;

class ICameraManager {
public:
    virtual ~ICameraManager() = default;
    virtual Event<RigCamera*, RigCamera*>& OnCameraActivate() = 0;  // the camera now live, and the previous one
    virtual bool IsRenderingActive() const = 0;
    virtual void SetIsRenderingActive(bool isActive) = 0;  // off while a window covers everything
    virtual IThirdPersonCamera* PlayerCamera() const = 0;
    virtual void SetCamera(CameraType cameraType) = 0;
    virtual IThirdPersonCamera* GetCamera(CameraType cameraType) const = 0;  // nullptr: none
    virtual void SetTarget(Transform* target) = 0;
    virtual void ResetCameraPosition(IThirdPersonCamera* camera) = 0;
    virtual void SetCameraDamping(CameraType cameraType, Vector3 damping, bool setImmediately) = 0;
    virtual void CompleteCurrentBlend() = 0;
    virtual void SetCurrentFOV(float fov) = 0;
};

}  // namespace game
