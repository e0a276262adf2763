#include "game/units/player/PlayerAcrobaticInputListener.h"

#include "game/common/input/IInputService.h"

namespace game {

DESCRIBE(PlayerAcrobaticInputListener, config)

void PlayerAcrobaticInputListener::Construct(IInputService* inputService) {
    if (config == nullptr || config->jumpAction.IsMissing()) return;
    inputService->GetState(config->jumpAction)->OnSetState().Add({this, &PlayerAcrobaticInputListener::OnButton});
}
void PlayerAcrobaticInputListener::OnButton(ButtonState state) {
    if (state == config->jumpButtonState) _onRequestedJump();
}

}  // namespace game
