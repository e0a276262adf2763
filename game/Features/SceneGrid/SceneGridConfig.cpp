#include "game/Features/SceneGrid/SceneGridConfig.h"

namespace game {

DESCRIBE(SceneGridConfig, CellSize, ChunkSize, ActivateCellDistance, ShufflePerimeterCells)

}  // namespace game
