#include "game/camera/CameraController.h"

#include "game/camera/ICameraManager.h"
#include "game/camera/IPlayerTransformFollower.h"
#include "game/common/Binding.h"
#include "game/common/SignalBus.h"
#include "game/common/signals/Signals.h"

namespace game {

BINDING(CameraController) { builder.BindInterfacesTo<CameraController>(); }

void CameraController::Initialize() {
    _signalBus->Subscribe<PrepareCameraSignal>({this, &CameraController::OnPrepareCamera});
    _signalBus->Subscribe<MissionRestartSignal>({this, &CameraController::OnMissionRestart});
    _cameraManager->OnCameraActivate().Add({this, &CameraController::OnCameraActivate});
}
void CameraController::Dispose() {
    _signalBus->Unsubscribe<PrepareCameraSignal>({this, &CameraController::OnPrepareCamera});
    _signalBus->Unsubscribe<MissionRestartSignal>({this, &CameraController::OnMissionRestart});
    _cameraManager->OnCameraActivate().Remove({this, &CameraController::OnCameraActivate});
}

void CameraController::OnPrepareCamera(const PrepareCameraSignal&) {
    _cameraManager->SetTarget(_playerTransformFollower->FollowTransform());
    _cameraManager->SetCamera(CameraType::Game);
}
void CameraController::OnMissionRestart(const MissionRestartSignal&) { _isRestartingLevel = true; }
void CameraController::OnCameraActivate(RigCamera*, RigCamera*) {
    if (!std::exchange(_isRestartingLevel, false)) return;
    _cameraManager->CompleteCurrentBlend();
}

}  // namespace game
