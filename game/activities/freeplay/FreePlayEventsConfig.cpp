/*
 * Lists the fields of the free-play settings for the DESCRIBE mechanism.
 */
#include "game/activities/freeplay/FreePlayEventsConfig.h"

namespace game {

DESCRIBE(AbstractFreePlayEventConfiguration, EventName)
DESCRIBE(FreePlayEventsConfig, delayToFirstEvent, delayToNextEvent, freePlayEvents)

}  // namespace game
