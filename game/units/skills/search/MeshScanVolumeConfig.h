#pragma once
#include "engine/base/Type.h"
#include "engine/base/Vector.h"
#include "game/units/skills/search/SearchDirection.h"

namespace engine {
class Material;
}

namespace game {
using namespace engine;

/// A volume between two ellipses, in which targets are found.
struct MeshScanVolumeConfig {
    SearchDirection direction = SearchDirection::Forward;  // flags
    Vector2 availableDistance{0};                          // of the near and the far cap, metres
    int ellipseSegments = 0;
    Vector2 closeEllipse{0};  // its radii, to the side and up
    Vector2 farEllipse{0};
    const Material* testMaterial = nullptr;  // in which a developer sees it

    DESCRIBED(MeshScanVolumeConfig)
};

}  // namespace game
