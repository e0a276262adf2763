#include "game/camera/SingleCameraManager.h"

#include "engine/base/Math.h"
#include "engine/camera/SingleCamera.h"
#include "engine/render/Camera.h"
#include "engine/scene/SceneObject.h"
#include "engine/scene/Templates.h"
#include "game/common/Binding.h"
#include "game/common/CameraUtility.h"
#include "game/common/TransformUtility.h"

namespace game {

BINDING(AbstractCameraManager) {
    auto* manager = Templates::Load("CameraManager").Get<AbstractCameraManager>();
    builder.BindComponentInNewGameObject(*manager).AsInterfaces();
}

DESCRIBE(SingleCameraConfig, isFastUpdate, FOV, OrbitsConfigSlow, OrbitsConfigFast)
DESCRIBE_DERIVED(SingleCameraManager, AbstractCameraManager, _cameraRigBrain, _currentGameCameraConfig)

float SingleCameraConfig::GetFov(float normalizedSpeed) const { return Lerp(FOV.x, FOV.y, normalizedSpeed); }
float SingleCameraConfig::GetHeight(float currentY, bool isSlow) const {
    const ThirdPersonCameraConfig& orbits = isSlow ? OrbitsConfigSlow : OrbitsConfigFast;
    return Lerp(orbits.BottomOrbit().Height, orbits.TopOrbit().Height, currentY);
}
float SingleCameraConfig::GetYFromHeight(float height, bool isSlow) const {
    const ThirdPersonCameraConfig& orbits = isSlow ? OrbitsConfigSlow : OrbitsConfigFast;
    return InverseLerp(orbits.BottomOrbit().Height, orbits.TopOrbit().Height, height);
}

void SingleCameraManager::CacheCamera() const {
    if (!_cachedCamera) _cachedCamera = CameraUtility::Main();
}

void SingleCameraManager::WakeUp() {
    CacheCamera();
    if (_cachedCamera) {
        // The main camera outlives the scene it came with, just as the player's cameras do.
        TransformUtility::Unparent(_cachedCamera->GetTransform());
        if (!_cameraRigBrain) _cameraRigBrain = _cachedCamera->Object().Get<RigBrain>();
    }
    if (_cameraRigBrain) _cameraRigBrain->OnActivated().Add({this, &SingleCameraManager::ActivateCamera});
    SetCamera(CameraType::Static);
}

bool SingleCameraManager::IsRenderingActive() const {
    CacheCamera();
    return _cachedCamera && _cachedCamera->IsEnabled();
}
void SingleCameraManager::SetIsRenderingActive(bool isActive) {
    CacheCamera();
    if (_cachedCamera) _cachedCamera->SetEnabled(isActive);
}

IThirdPersonCamera* SingleCameraManager::GetCamera(CameraType cameraType) const {
    for (const ThirdPersonCameraContainer& container : CameraContainers) {
        if (container.CameraType == cameraType) return container.Camera.Get();
    }
    return nullptr;
}

void SingleCameraManager::SetCamera(CameraType cameraType) {
    if (cameraType == CurrentCamera()) return;
    IThirdPersonCamera* camera = GetCamera(cameraType);
    SetActiveCamera(cameraType);
    SingleCamera* rig = camera == nullptr ? nullptr : camera->VirtualCamera();
    if (rig != nullptr) rig->UpdateState(rig->State().ReferenceUp, 0);
}

void SingleCameraManager::CompleteCurrentBlend() {
    if (_cameraRigBrain) _cameraRigBrain->DropBlend();
}

/// The pose of the current picture, since the manager itself never moves.
const Transform& SingleCameraManager::ReferencePose() const {
    return _cameraRigBrain ? _cameraRigBrain->GetTransform() : GetTransform();
}

}  // namespace game
