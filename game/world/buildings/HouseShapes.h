#pragma once
#include "engine/base/Color.h"
#include "engine/base/Vector.h"
#include "engine/render/ShapeModel.h"

namespace game {
using namespace engine;

/// Collects the shapes of a house, whose front faces along z.
class HouseShapes {
public:
    static constexpr float ShopHeight = 4.1f;  // m, the ground floor
    static constexpr Color Dark{0.13f, 0.14f, 0.17f, 1};
    static constexpr Color Iron{0.11f, 0.12f, 0.14f, 1};

    Shape& Put(Vector3 middle, Vector3 size, Color tone, Surface look = Surface::Matte, float bevel = 0);
    /// Adds a shape to one of the four sides; the place is along the wall, up, and out of it. Side 0 is the front; the
    /// next ones follow to the right.
    Shape& PutOn(int side, float wall, Vector3 place, Vector3 size, Color tone, Surface look = Surface::Matte,
                 float bevel = 0);
    /// A lamp on the wall, with its halo and the light it throws on the ground and the wall.
    void PutLamp(int side, float wall, Vector3 place);

    ShapeModel Model;
};

}  // namespace game
