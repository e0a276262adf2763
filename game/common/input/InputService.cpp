#include "game/common/input/InputService.h"

#include <string>

#include "engine/base/Errors.h"
#include "engine/base/Owned.h"
#include "game/common/Binding.h"
#include "game/common/configs/ConfigProviderService.h"
#include "game/common/input/KeyboardInputConfig.h"
#include "game/common/input/PlayerInputSettings.h"

namespace game {

BINDING(InputService) { builder.BindInterfacesTo<InputService>(); }

InputActionControl::InputActionControl(InputAction& inputAction) {
    inputAction.OnStarted().Add({this, &InputActionControl::OnStarted});
    inputAction.OnPerformed().Add({this, &InputActionControl::OnPerformed});
    inputAction.OnCancelled().Add({this, &InputActionControl::OnCancelled});
}

void InputActionControl::SetState(ButtonState state) {
    if (state == _state) return;
    _state = state;
    _onSetState(state);
    if (state == ButtonState::Press) _onPress();
}

void InputActionControl::OnStarted(InputInteraction interaction) {
    if (interaction != InputInteraction::Hold) return;
    SetState(ButtonState::Press);
    _isHold = false;
}
void InputActionControl::OnPerformed(InputInteraction interaction) {
    if (interaction != InputInteraction::Hold) return;
    SetState(ButtonState::Hold);
    _isHold = true;
}
void InputActionControl::OnCancelled(InputInteraction interaction) {
    if (interaction != InputInteraction::Hold) return;
    if (!_isHold) SetState(ButtonState::Tap);
    SetState(ButtonState::Release);
}

InputStates::InputStates(const KeyboardInputConfig& config) {
    for (const KeyboardInputControl& control : config.keyboardControls) {
        std::string name(control.ActionId.Text());
        if (_inputs.Contains(control.ActionId)) throw ArgumentError("The input action " + name + " is bound twice");
        auto state = MakeShared<InputActionControl>(*control.InputActionReference);
        state->OnSetState().Add({this, [this, name](ButtonState value) { _onSetState(name, value); }});
        _inputs[control.ActionId] = state;
    }
}

IInputActionControl* InputStates::GetActionState(const InputActionId& actionId) {
    auto* found = _inputs.Find(actionId);
    if (found == nullptr) {
        throw InvalidOperationError("Input state " + actionId.Text() + " is not binding");
    }
    return found->get();
}

InputService::InputService(IConfigProviderService* configProviderService) {
    const KeyboardInputConfig& config = *configProviderService->Get<PlayerInputSettings>()->keyboardConfig;
    _keyboardConfigMoveAction = config.moveAction;
    _keyboardConfigLookAction = config.lookAction;
    _states = std::make_unique<InputStates>(config);
}

void InputService::LateTick() {
    _moveInput.SetValue(_keyboardConfigMoveAction->Value());
    _swipe.SetValue(_keyboardConfigLookAction->Value());
}

}  // namespace game
