#include "game/common/scene/GameObjectDisabler.h"

#include "game/common/GameObjectsUtility.h"
#include "game/common/input/IInputService.h"

namespace game {

void GameObjectDisabler::Construct(IInputService* inputService) {
    IInputActionControl* control = inputService->GetState(HandleActionId);
    _presses = control->OnSetState().Subscribe({this, &GameObjectDisabler::OnSetState});
}

void GameObjectDisabler::OnSetState(ButtonState buttonState) {
    if (buttonState != ButtonState::Press) return;
    GameObjectsUtility::SetActiveAll(Objects, state);
    state = !state;
}

DESCRIBE(GameObjectDisabler, HandleActionId, Objects, state)

}  // namespace game
