/*
 * Names the colours, curve, timing and flags of the vignette blink for DESCRIBE.
 */
#include "game/UI_Implementations/Popups/Vignette/VignetteBlinkConfig.h"

namespace game {

DESCRIBE(VignetteBlinkConfig, showColor, hideColor, curve, duration, interruptPreviousBlink, imageAlwaysActive, loop)

}  // namespace game
