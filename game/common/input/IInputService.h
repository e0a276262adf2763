#pragma once
#include <string>

#include "engine/base/Event.h"
#include "engine/base/ReactiveProperty.h"
#include "engine/base/Vector.h"
#include "game/common/input/ButtonState.h"

namespace game {
using namespace engine;

struct InputActionId;

/// One of the player's controls, such as jumping or firing.
class IInputActionControl {
public:
    virtual ~IInputActionControl() = default;
    virtual Event<ButtonState>& OnSetState() = 0;
    virtual Event<>& OnPress() = 0;
    virtual ButtonState State() const = 0;
    virtual void SetState(ButtonState state) = 0;
};

class IInputStateSet {
public:
    virtual ~IInputStateSet() = default;
    virtual Event<const std::string&, ButtonState>& OnSetState() = 0;
    virtual IInputActionControl* GetActionState(const InputActionId& actionId) = 0;
};

class IInputService {
public:
    virtual ~IInputService() = default;
    virtual Event<const std::string&, ButtonState>& OnSetState() = 0;  // for every action; gives the action's name
    virtual IReadOnlyReactiveProperty<Vector2>& MovementInput() = 0;
    virtual IReadOnlyReactiveProperty<Vector2>& Swipe() = 0;
    virtual IInputActionControl* GetState(const InputActionId& inputActionId) = 0;
};

}  // namespace game
