#include "game/common/input/InputService.h"

#include <string>

#include "engine/base/Errors.h"
#include "engine/base/Owned.h"
#include "engine/input/Pointers.h"
#include "game/common/Binding.h"
#include "game/common/configs/ConfigProviderService.h"
#include "game/common/input/KeyboardInputConfig.h"
#include "game/common/input/PlayerInputSettings.h"

namespace game {

BINDING(InputService) { builder.BindInterfacesTo<InputService>(); }

InputActionControl::InputActionControl(InputAction& inputAction, bool isForWindows) : _isForWindows(isForWindows) {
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
    _isHeard = _isForWindows || !Pointers::IsAnswerWanted();
    if (!_isHeard) return;
    SetState(ButtonState::Press);
    _isHold = false;
}
void InputActionControl::OnPerformed(InputInteraction interaction) {
    if (interaction != InputInteraction::Hold || !_isHeard) return;
    SetState(ButtonState::Hold);
    _isHold = true;
}
void InputActionControl::OnCancelled(InputInteraction interaction) {
    if (interaction != InputInteraction::Hold || !_isHeard) return;
    if (!_isHold) SetState(ButtonState::Tap);
    SetState(ButtonState::Release);
}

namespace {
bool IsForWindows(const InputActionId& id) {
    return id == InputActionId::Back || id == InputActionId::Submit || id == InputActionId::OpenMap ||
           id == InputActionId::CheatMenu;
}
}  // namespace

InputStates::InputStates(const KeyboardInputConfig& config) {
    for (const KeyboardInputControl& control : config.keyboardControls) {
        std::string name(control.ActionId.Text());
        if (_inputs.Contains(control.ActionId)) throw ArgumentError("The input action " + name + " is bound twice");
        auto state = MakeShared<InputActionControl>(*control.InputActionReference, IsForWindows(control.ActionId));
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

/// The hero stands still while the player is choosing something in a window.
void InputService::LateTick() {
    const bool isInWindow = Pointers::IsAnswerWanted();
    _moveInput.SetValue(isInWindow ? Vector2{0} : _keyboardConfigMoveAction->Value());
    _swipe.SetValue(isInWindow ? Vector2{0} : _keyboardConfigLookAction->Value());
}

}  // namespace game
