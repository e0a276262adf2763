#include "game/activities/repositioning/PlayerRepositioningConfig.h"

namespace game {

DESCRIBE(PlayerRepositioningConfig, playerSpawnPointSet, Points)

}  // namespace game
