#include "game/common/grid/ISpawnAreaSegment.h"

namespace game {

DESCRIBE(NpcNavmeshSpawnAreaSegment, SquareCenter, Radius)
DESCRIBE(CarSpawnAreaSegment, RoadIndex, Lane, ForwardDirection, SpawnSegment)

}  // namespace game
