#pragma once
#include <string>
#include <vector>

#include "engine/render/ShapeModel.h"
#include "tools/city/Blocks.h"

namespace city {

/// Road, pavements and hills: one mesh for collisions, and visible pieces that can be left out separately.
struct Ground {
    std::vector<Vector3> Points;
    std::vector<std::uint32_t> Triangles;  // in a MeshCollider's format
    struct Piece {
        std::string Name;
        ShapeModel Model;
    };
    std::vector<Piece> Pieces;

    static Ground Of(const Description& description, const Streets& streets, const Blocks& blocks);
};

/// In parks: paths from the middle of each side to the middle of the lawn.
struct ParkPaths {
    Vector2 Middle{0};
    std::vector<Polyline> Ways;
    float Width = 3;  // m

    static ParkPaths Of(const Block& block, const Description& description);
    bool Contains(Vector2 place, float more) const;
};
/// In one of the southern corners, between the last houses and the walls.
Polygon GreenBehindHouses(const Description& description, bool isWest);
float HillAt(const Description& description, Vector2 place);  // m above the pavement

}  // namespace city
