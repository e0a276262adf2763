#include "game/GameServices/FreePlayEvents/FreePlayEventsConfig.h"

namespace game {

DESCRIBE(AbstractFreePlayEventConfiguration, EventName)
DESCRIBE(FreePlayEventsConfig, delayToFirstEvent, delayToNextEvent, freePlayEvents)

}  // namespace game
