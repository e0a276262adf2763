#include "game/units/skills/search/MeshScanVolumeConfig.h"

namespace game {

DESCRIBE(MeshScanVolumeConfig, direction, availableDistance, ellipseSegments, closeEllipse, farEllipse)

}  // namespace game
