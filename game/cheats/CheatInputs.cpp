/*
 * Two components turn key presses into toggles, one for the debug panel and one for god mode.
 * Construct subscribes each to its input action, and its handler then reacts to presses alone.
 */
#include "game/cheats/CheatInputs.h"

#include "engine/ui/DebugPanel.h"
#include "game/common/input/IInputService.h"
#include "game/common/settings/IPlayerUnitCheats.h"

namespace game {

DESCRIBE(CheatMenuPresenter, ShowActionId)
DESCRIBE(CheatsController, GodModeId)

void CheatMenuPresenter::Construct(IInputService* inputService) {
    _key = inputService->GetState(ShowActionId)->OnSetState().Subscribe({this, &CheatMenuPresenter::OnSetState});
}
void CheatMenuPresenter::OnSetState(ButtonState state) {
    // Other states are ignored, or letting go of the key could undo the press.
    if (state != ButtonState::Press) return;
    DebugPanel::IsVisible() ? DebugPanel::Hide() : DebugPanel::Show();
}

void CheatsController::Construct(IInputService* inputService, IPlayerUnitCheats* playerUnitCheats) {
    // Set before subscribing, so the handler never meets a null pointer.
    _playerUnitCheats = playerUnitCheats;
    _key = inputService->GetState(GodModeId)->OnSetState().Subscribe({this, &CheatsController::OnSetState});
}
void CheatsController::OnSetState(ButtonState state) {
    if (state == ButtonState::Press) _playerUnitCheats->SetIsGodModeActive(!_playerUnitCheats->IsGodModeActive());
}

}  // namespace game
