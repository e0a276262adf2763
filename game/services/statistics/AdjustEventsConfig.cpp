/*
 * Lists the config's token fields for the engine's type descriptions.
 */
#include "game/services/statistics/AdjustEventsConfig.h"

namespace game {

DESCRIBE(AdjustEventsConfig, appToken, productEventToken, controlGroupEventToken)

}  // namespace game
