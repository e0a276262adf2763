/*
 * Bundles the player's input settings as two read-only pointers, null until set; the structs don't
 * delete what they point to.
 */
#pragma once
#include <string>
#include <vector>

#include "engine/base/Type.h"

namespace game {
using namespace engine;

struct KeyboardInputConfig;

struct InputActionSetConfig {
    std::vector<std::string> actionSet;

    DESCRIBED(InputActionSetConfig)
};
struct PlayerInputSettings {
    const KeyboardInputConfig* keyboardConfig = nullptr;
    const InputActionSetConfig* actionSet = nullptr;

    DESCRIBED(PlayerInputSettings)
};

}  // namespace game
