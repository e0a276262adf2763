#include "game/Project/Configs/Scripts/Camera/SlowMotionSettings.h"

namespace game {

DESCRIBE(SlowMotionSettings, duration, scaleCurve)

}  // namespace game
