#include "game/units/movement/LayersConfig.h"

namespace game {

DESCRIBE(LayersConfig, collisionLayer, walkableLayer, notFlyableLayer, notSyncPositionSurfacesLayer, obstacleLayer)

}  // namespace game
