/*
 * Names the fields of the input action set and the player input settings for DESCRIBE.
 */
#include "game/Settings/PlayerInputSettings.h"

#include "game/Services/Input/KeyboardInputConfig.h"

namespace game {

DESCRIBE(InputActionSetConfig, actionSet)
DESCRIBE(PlayerInputSettings, keyboardConfig, actionSet)

}  // namespace game
