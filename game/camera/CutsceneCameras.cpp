#include "game/camera/CutsceneCameras.h"

#include "engine/physics/Physics.h"
#include "engine/scene/SceneObject.h"
#include "game/units/IUnit.h"
#include "game/units/animator/IUnitAnimator.h"
#include "game/units/player/IPlayerProvider.h"

namespace game {

DESCRIBE(CutsceneCameraActivationHandler)
DESCRIBE(SafeFatalityCameraController, sphereCenter, sphereRadius, obstacleLayerMask)

void CutsceneCameraActivationHandler::OnEnabled() {
    const IUnit* player = _playerProvider == nullptr ? nullptr : _playerProvider->Player();
    if (player != nullptr && player->HasAnimator()) player->Animator()->CompleteCameraBlend();
}

void SafeFatalityCameraController::OnEnabled() {
    constexpr float Clearance = 0.5f;  // the ground is no obstacle
    const Vector3 centre = sphereCenter->Position() + Vector3{0, sphereRadius + Clearance, 0};
    Collider* obstacle = nullptr;
    if (Physics::OverlapSphere(centre, sphereRadius, obstacleLayerMask, {&obstacle, 1}) > 0) Object().SetActive(false);
}

}  // namespace game
