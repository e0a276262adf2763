/*
 * Lists the fields of the blink settings for the engine's type description.
 */
#include "game/ui/popups/VignetteBlinkConfig.h"

namespace game {

DESCRIBE(VignetteBlinkConfig, showColor, hideColor, curve, duration, interruptPreviousBlink, imageAlwaysActive, loop)

}  // namespace game
