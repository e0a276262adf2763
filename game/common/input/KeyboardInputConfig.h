#pragma once
#include <optional>
#include <string>
#include <vector>

#include "engine/base/Type.h"
#include "game/common/input/InputActionId.h"

namespace engine {
class InputAction;
}

namespace game {
using namespace engine;

struct KeyboardInputControl {
    InputActionId ActionId;
    InputAction* InputActionReference = nullptr;

    DESCRIBED(KeyboardInputControl)
};
/// Maps each of the player's actions to an input action of the devices.
struct KeyboardInputConfig {
    std::vector<KeyboardInputControl> keyboardControls;
    InputAction* moveAction = nullptr;
    InputAction* lookAction = nullptr;

    /// The control that a button on the screen triggers; none if nothing is bound.
    std::optional<std::string> GetBindingPath(const InputActionId& inputActionId) const;

    DESCRIBED(KeyboardInputConfig)
};

}  // namespace game
