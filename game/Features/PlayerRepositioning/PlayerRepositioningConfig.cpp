#include "game/Features/PlayerRepositioning/PlayerRepositioningConfig.h"

namespace game {

DESCRIBE(PlayerRepositioningConfig, playerSpawnPointSet, Points)

}  // namespace game
