#include "game/cheats/CheatInputs.h"

#include "engine/ui/DebugPanel.h"
#include "game/common/input/IInputService.h"
#include "game/common/settings/IPlayerUnitCheats.h"

namespace game {

DESCRIBE(CheatMenuPresenter, ShowActionId)
DESCRIBE(CheatsController, GodModeId)

void CheatMenuPresenter::Construct(IInputService* inputService) {
    _inputService = inputService;
    _inputService->GetState(ShowActionId)->OnSetState().Add({this, &CheatMenuPresenter::OnSetState});
}
void CheatMenuPresenter::OnDestroyed() {
    if (_inputService == nullptr) return;
    _inputService->GetState(ShowActionId)->OnSetState().Remove({this, &CheatMenuPresenter::OnSetState});
}
void CheatMenuPresenter::OnSetState(ButtonState state) {
    if (state != ButtonState::Press) return;
    DebugPanel::IsVisible() ? DebugPanel::Hide() : DebugPanel::Show();
}

void CheatsController::Construct(IInputService* inputService, IPlayerUnitCheats* playerUnitCheats) {
    _inputService = inputService;
    _playerUnitCheats = playerUnitCheats;
    _inputService->GetState(GodModeId)->OnSetState().Add({this, &CheatsController::OnSetState});
}
void CheatsController::OnDestroyed() {
    if (_inputService == nullptr) return;
    _inputService->GetState(GodModeId)->OnSetState().Remove({this, &CheatsController::OnSetState});
}
void CheatsController::OnSetState(ButtonState state) {
    if (state == ButtonState::Press) _playerUnitCheats->SetIsGodModeActive(!_playerUnitCheats->IsGodModeActive());
}

}  // namespace game
