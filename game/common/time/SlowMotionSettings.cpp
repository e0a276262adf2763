/*
 * Lists the fields duration and scaleCurve in the type's description.
 */
#include "game/common/time/SlowMotionSettings.h"

namespace game {

DESCRIBE(SlowMotionSettings, duration, scaleCurve)

}  // namespace game
