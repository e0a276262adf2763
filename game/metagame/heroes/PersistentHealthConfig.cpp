/*
 * Lists the fields of the persistent health settings by name.
 */
#include "game/metagame/heroes/PersistentHealthConfig.h"

namespace game {

DESCRIBE(PersistentHealthConfig, Enabled, HealthRestorePercent)

}  // namespace game
