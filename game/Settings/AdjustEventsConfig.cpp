#include "game/Settings/AdjustEventsConfig.h"

namespace game {

DESCRIBE(AdjustEventsConfig, appToken, productEventToken, controlGroupEventToken)

}  // namespace game
