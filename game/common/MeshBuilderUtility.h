#pragma once
#include <memory>

#include "engine/render/Mesh.h"

namespace game {
using namespace engine;

struct MeshBuilderUtility {
    /// Centred on the origin: length along x, width along y, height along z.
    static std::shared_ptr<Mesh> CreateCube(float length, float width, float height);
};

}  // namespace game
