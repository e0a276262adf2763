#include "game/Units/CoreUnit/Movement/LayersConfig.h"

namespace game {

DESCRIBE(LayersConfig, collisionLayer, walkableLayer, notFlyableLayer, notSyncPositionSurfacesLayer, obstacleLayer)

}  // namespace game
