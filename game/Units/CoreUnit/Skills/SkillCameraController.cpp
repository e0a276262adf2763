#include "game/Units/CoreUnit/Skills/SkillCameraController.h"

#include "game/CameraThirdPerson/ICameraManager.h"

namespace game {

DESCRIBE(SkillCameraController)

void SkillCameraController::OnEnabled() {
    if (_cameraManager != nullptr) _cameraManager->SetCamera(CameraType::None);
}
void SkillCameraController::OnDisabled() {
    if (_cameraManager != nullptr) _cameraManager->SetCamera(CameraType::Game);
}

}  // namespace game
