#pragma once
#include <memory>

#include "engine/base/OrderedMap.h"
#include "engine/container/EntryPoints.h"
#include "engine/container/Implements.h"
#include "engine/input/InputAction.h"
#include "game/common/input/IInputService.h"
#include "game/common/input/InputActionId.h"

namespace game {

class IConfigProviderService;
struct KeyboardInputConfig;

/// Follows one action: short touches give Press, Tap, Release; long ones Press, Hold, Release. Only actions with a hold
/// time count.
class InputActionControl final : public Lifetime, public IInputActionControl {
public:
    InputActionControl(InputAction& inputAction, bool isForWindows);
    Event<ButtonState>& OnSetState() override { return _onSetState; }
    Event<>& OnPress() override { return _onPress; }
    ButtonState State() const override { return _state; }
    void SetState(ButtonState state) override;

private:
    void OnStarted(InputInteraction interaction);
    void OnPerformed(InputInteraction interaction);
    void OnCancelled(InputInteraction interaction);

    Event<ButtonState> _onSetState;
    Event<> _onPress;
    bool _isForWindows;     // others are ignored while a window waits for an answer
    bool _isHeard = false;  // the current press counts
    bool _isHold = false;
    ButtonState _state = ButtonState::None;
};

class InputStates final : public Lifetime, public IInputStateSet {
public:
    explicit InputStates(const KeyboardInputConfig& config);
    Event<const std::string&, ButtonState>& OnSetState() override { return _onSetState; }
    IInputActionControl* GetActionState(const InputActionId& actionId) override;

private:
    Event<const std::string&, ButtonState> _onSetState;
    OrderedMap<InputActionId, std::shared_ptr<InputActionControl>> _inputs;
};

/// The game's only source of player input.
class InputService final : public Implements<IInputService, ILateTickable> {
public:
    explicit InputService(IConfigProviderService* configProviderService);
    Event<const std::string&, ButtonState>& OnSetState() override { return _states->OnSetState(); }
    IReadOnlyReactiveProperty<Vector2>& MovementInput() override { return _moveInput; }
    IReadOnlyReactiveProperty<Vector2>& Swipe() override { return _swipe; }
    IInputActionControl* GetState(const InputActionId& inputActionId) override {
        return _states->GetActionState(inputActionId);
    }
    void LateTick() override;

private:
    ReactiveProperty<Vector2> _moveInput{Vector2{0}}, _swipe{Vector2{0}};
    InputAction* _keyboardConfigMoveAction;
    InputAction* _keyboardConfigLookAction;
    std::unique_ptr<InputStates> _states;
};

}  // namespace game
