#include "game/Velmora/Common/Metagame/Configuration/Data/PersistentHealthConfig.h"

namespace game {

DESCRIBE(PersistentHealthConfig, Enabled, HealthRestorePercent)

}  // namespace game
