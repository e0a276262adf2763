#pragma once
#include <cstdint>
#include <vector>

#include "engine/base/Vector.h"
#include "engine/render/Shape.h"

namespace engine {

/// A corner of a unit solid, placed at Corner * size / 2 - Inset * bevel.
struct SolidVertex {
    Vector3 Corner{0}, Inset{0}, Normal{0};
};
struct SolidMesh {
    std::vector<SolidVertex> Vertices;
    std::vector<std::uint16_t> Triangles;
    /// The first indices are a rougher solid without bevels, for shadows and distant ones.
    std::size_t PlainCount = 0;
    std::size_t FullStart = 0;  // the detailed one goes from here to the end
};
const SolidMesh& MeshOf(Solid solid);
/// Drawn for a ball of leaves: facets of uneven size, like folded paper.
const SolidMesh& CrownMesh();

/// The corner of a shape's solid, and its normal, before the shape's own rotation and place.
void PlaceCorner(const Shape& shape, const SolidVertex& vertex, Vector3& position, Vector3& normal);

}  // namespace engine
