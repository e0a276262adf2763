#pragma once
#include <cstdint>
#include <memory>
#include <span>
#include <vector>

#include "engine/base/Bounds.h"
#include "engine/render/Shape.h"

namespace engine {

/// Corners and triangles that may be changed at run time. Shared by its renderers; Copy makes a private copy.
class Mesh {
public:
    struct Part {  // drawn with one material
        std::size_t FirstIndex = 0, IndexCount = 0;
    };
    std::vector<Vector3> Vertices, Normals;
    std::vector<Vector2> Coordinates;  // may be empty
    std::vector<Color> Colors;         // may be empty: white
    std::vector<Surface> Looks;        // may be empty: matte
    std::vector<float> Amounts;        // of the look; may be empty
    std::vector<std::uint32_t> Triangles;
    std::vector<Part> Parts;  // empty: a single part

    std::shared_ptr<Mesh> Copy() const { return std::make_shared<Mesh>(*this); }
    void RecalculateNormals();  // smooth where corners are shared
    Bounds LocalBounds() const;
};

/// Combines shapes into one mesh whose corners can be changed later: for dented cars. The colours are those of a
/// ShapeRenderer, for shapes with a slot.
std::shared_ptr<Mesh> Bake(std::span<const Shape> shapes, std::span<const Color> colors = {});

}  // namespace engine
