#include "game/Units/CoreUnit/Skills/Search/MeshScanVolumeConfig.h"

namespace game {

DESCRIBE(MeshScanVolumeConfig, direction, availableDistance, ellipseSegments, closeEllipse, farEllipse)

}  // namespace game
