#include "game/Features/DayNightCycle/DayNightCycleConfig.h"

namespace game {

DESCRIBE(DayNightCycleConfig, dayDuration, initialTime)

}  // namespace game
