#include "game/camera/AbstractCameraManager.h"

#include "engine/base/Quaternion.h"
#include "engine/camera/FreeLookCamera.h"
#include "engine/scene/SceneObject.h"
#include "game/common/TransformUtility.h"
#include "game/common/math/MathUtilities.h"

namespace game {

DESCRIBE(ThirdPersonCameraContainer, CameraType, detachFromParent, Camera)
DESCRIBE(AbstractCameraManager, CameraContainers)

void AbstractCameraManager::OnCreated() {
    for (const ThirdPersonCameraContainer& container : CameraContainers) {
        if (container.detachFromParent && container.Camera) {
            TransformUtility::Unparent(*container.Camera->GetTransform());
        }
    }
    WakeUp();
}

IThirdPersonCamera* AbstractCameraManager::PlayerCamera() const {
    return GetCamera(_currentCamera == CameraType::None ? CameraType::Game : _currentCamera);
}

void AbstractCameraManager::SetTarget(Transform* target) {
    _targetUnit = target;
    for (const ThirdPersonCameraContainer& container : CameraContainers) {
        const bool isOther =
            container.CameraType == CameraType::Static || container.CameraType == CameraType::RoosterFight;
        if (isOther || !container.Camera) continue;
        container.Camera->SetFollowTarget(target);
        container.Camera->SetTargets({&target, 1});
    }
}

void AbstractCameraManager::SetRoosterTarget(Transform* target) {
    for (const ThirdPersonCameraContainer& container : CameraContainers) {
        if (container.CameraType != CameraType::Static && container.Camera) container.Camera->SetFollowTarget(target);
    }
}

void AbstractCameraManager::ResetCameraPosition(IThirdPersonCamera* camera) {
    if (camera == nullptr) return;
    const Transform& reference = ReferencePose();
    Transform& place = *camera->GetTransform();
    Vector2 axes = camera->AxisRotations();
    axes.x = ToEuler(reference.Rotation()).y;
    const Transform* followed = camera->FollowedTarget();
    if (const engine::FreeLookCamera* rig = camera->FreeLookCamera(); rig != nullptr && followed != nullptr) {
        const CameraOrbits& orbits = rig->Orbits();
        place.SetLocalRotation({1, 0, 0, 0});
        axes.y = MathUtilities::InverseLerp(orbits[0].Height, orbits[1].Height, orbits[2].Height,
                                            reference.Position().y - followed->Position().y);
        camera->SetAxisRotationsInput(Vector2{0});
    }
    camera->SetAxisRotations(axes);
    place.SetPosition(reference.Position());
}

void AbstractCameraManager::SetGameCameraConfiguration(CameraType /*cameraType*/) {
    if (IThirdPersonCamera* camera = GetCamera(CameraType::Game)) camera->SetConfig(_thirdPersonConfig);
}

bool AbstractCameraManager::TrySetNextCameraAxisRotations(CameraType nextCamera) {
    if (!CanSetNextCameraAxisRotations(_currentCamera, nextCamera)) return false;
    IThirdPersonCamera* current = GetCamera(_currentCamera);
    IThirdPersonCamera* next = GetCamera(nextCamera);
    if (current != nullptr && next != nullptr) next->SetAxisRotations(current->AxisRotations());
    return true;
}

void AbstractCameraManager::SetActiveCamera(CameraType nextCamera) {
    for (const ThirdPersonCameraContainer& container : CameraContainers) {
        if (container.Camera) container.Camera->SetIsActive(container.CameraType == nextCamera);
    }
    _currentCamera = nextCamera;
}

}  // namespace game
