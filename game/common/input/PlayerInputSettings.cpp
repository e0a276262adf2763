/*
 * Describes the fields of the two input settings types to the engine.
 */
#include "game/common/input/PlayerInputSettings.h"

#include "game/common/input/KeyboardInputConfig.h"

namespace game {

DESCRIBE(InputActionSetConfig, actionSet)
DESCRIBE(PlayerInputSettings, keyboardConfig, actionSet)

}  // namespace game
