#pragma once
#include "engine/base/Type.h"
#include "engine/base/Vector.h"
#include "game/units/skills/search/SearchDirection.h"

namespace engine {
class Material;
}

namespace game {
using namespace engine;

/// A volume between two ellipses in which to find targets.
struct MeshScanVolumeConfig {
    SearchDirection direction = SearchDirection::Forward;  // flags
    Vector2 availableDistance{0};                          // to the near and far caps, metres
    int ellipseSegments = 0;
    Vector2 closeEllipse{0};  // horizontal and vertical radius
    Vector2 farEllipse{0};
    const Material* testMaterial = nullptr;  // for showing it to developers

    DESCRIBED(MeshScanVolumeConfig)
};

}  // namespace game
