#include "game/units/skills/search/MeshScanVolumeConfig.h"

#include "engine/render/Material.h"

namespace game {

DESCRIBE(MeshScanVolumeConfig, direction, availableDistance, ellipseSegments, closeEllipse, farEllipse, testMaterial)

}  // namespace game
