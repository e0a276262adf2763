/*
 * Finds what a control is bound to by searching the configured controls in order and reading the
 * first binding of its input action.
 */
#include "game/common/input/KeyboardInputConfig.h"

#include "engine/input/InputAction.h"

namespace game {

DESCRIBE(KeyboardInputControl, ActionId, InputActionReference)
DESCRIBE(KeyboardInputConfig, keyboardControls, moveAction, lookAction)

std::optional<std::string> KeyboardInputConfig::GetBindingPath(const InputActionId& inputActionId) const {
    for (const KeyboardInputControl& control : keyboardControls) {
        if (!(control.ActionId == inputActionId)) continue;
        const InputAction* action = control.InputActionReference;
        // The first match decides: if it has no binding, later entries with the same id aren't
        // tried.
        if (action == nullptr || action->Bindings.empty()) return std::nullopt;
        return action->Bindings.front().Path;
    }
    return std::nullopt;
}

}  // namespace game
