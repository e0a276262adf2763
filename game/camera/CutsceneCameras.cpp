#include "game/camera/CutsceneCameras.h"

#include "engine/physics/Physics.h"
#include "engine/render/Camera.h"
#include "engine/scene/Layers.h"
#include "engine/scene/SceneObject.h"
#include "game/common/CameraUtility.h"
#include "game/units/IUnit.h"
#include "game/units/animator/IUnitAnimator.h"
#include "game/units/player/IPlayerProvider.h"

namespace game {

DESCRIBE(CutsceneCameraActivationHandler)
DESCRIBE(SafeFatalityCameraController, sphereCenter, sphereRadius, obstacleLayerMask)

namespace {

void ShowMarks(bool isShown) {
    Camera* camera = CameraUtility::Main();
    if (camera == nullptr) return;
    const std::uint32_t mark = MaskOf(Layer::Mark);
    camera->CullingMask = isShown ? camera->CullingMask | mark : camera->CullingMask & ~mark;
}

}  // namespace

void CutsceneCameraActivationHandler::OnEnabled() {
    const IUnit* player = _playerProvider == nullptr ? nullptr : _playerProvider->Player();
    if (player != nullptr && player->HasAnimator()) player->Animator()->CompleteCameraBlend();
    ShowMarks(false);
}

void CutsceneCameraActivationHandler::OnDisabled() { ShowMarks(true); }

void SafeFatalityCameraController::OnEnabled() {
    constexpr float Clearance = 0.5f;  // m above the ground, which isn't an obstacle
    const Vector3 centre = sphereCenter->Position() + Vector3{0, sphereRadius + Clearance, 0};
    Collider* obstacle = nullptr;
    if (Physics::OverlapSphere(centre, sphereRadius, obstacleLayerMask, {&obstacle, 1}) > 0) Object().SetActive(false);
}

}  // namespace game
