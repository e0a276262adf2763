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
/// Which action of the devices stands behind each of the player's.
struct KeyboardInputConfig {
    std::vector<KeyboardInputControl> keyboardControls;
    InputAction* moveAction = nullptr;
    InputAction* lookAction = nullptr;

    /// What a button on the screen writes to; none when nothing is bound.
    std::optional<std::string> GetBindingPath(const InputActionId& inputActionId) const;

    DESCRIBED(KeyboardInputConfig)
};

}  // namespace game
