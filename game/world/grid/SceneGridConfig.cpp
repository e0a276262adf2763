/*
 * Passes all four fields of SceneGridConfig to the DESCRIBE macro.
 */
#include "game/world/grid/SceneGridConfig.h"

namespace game {

DESCRIBE(SceneGridConfig, CellSize, ChunkSize, ActivateCellDistance, ShufflePerimeterCells)

}  // namespace game
