/*
 * Lists the fields of each settings struct for its type description, from one grid up to the whole
 * bundle.
 */
#include "game/world/detail/CustomLodBundleConfig.h"

namespace game {

DESCRIBE(CustomLodGridConfig, maxCellUpdatesAtFrame, mapCenter, gridCeilSize, gridSize, totalCeilAmount)
DESCRIBE(CustomLodLevelConfig, lodDistanceThreshold)
DESCRIBE(CustomLodConfig, gridConfig, lodLevelConfig)
DESCRIBE(CustomLodBundleConfig, defaultConfig, dynamicObjectsConfig, missionsLodConfig)

}  // namespace game
