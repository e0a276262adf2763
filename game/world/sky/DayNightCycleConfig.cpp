#include "game/world/sky/DayNightCycleConfig.h"

namespace game {

DESCRIBE(DayNightCycleConfig, dayDuration, initialTime)

}  // namespace game
