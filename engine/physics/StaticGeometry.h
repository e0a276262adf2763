#pragma once
#include <cstdint>
#include <functional>
#include <vector>

#include "engine/base/Vector.h"

namespace engine {

class Collider;

/// The surface of one collider in the world; triangles face (b-a) x (c-a).
struct StaticSurface {
    Collider* From = nullptr;
    bool IsConvex = true;
    std::vector<Vector3> Points;
    std::vector<std::uint32_t> Triangles;
};
/// Visits all solid colliders that belong to no body, for baking something from the scene.
void VisitStaticGeometry(std::uint32_t layerMask, const std::function<void(const StaticSurface&)>& visit);

}  // namespace engine
