/*
 * Switches the camera as the component is enabled and disabled.
 */
#include "game/units/skills/SkillCameraController.h"

#include "game/camera/ICameraManager.h"

namespace game {

DESCRIBE(SkillCameraController)

void SkillCameraController::OnEnabled() {
    if (_cameraManager != nullptr) _cameraManager->SetCamera(CameraType::None);
}
void SkillCameraController::OnDisabled() {
    // Returns to the game's camera, whichever one was set before.
    if (_cameraManager != nullptr) _cameraManager->SetCamera(CameraType::Game);
}

}  // namespace game
