/*
 * Adds the shapes of a house to its model, either at a place in the house or on one of its four
 * walls, for which a quarter turn per side carries the place round.
 */
#include "game/world/buildings/HouseShapes.h"

#include "engine/base/Geometry.h"

namespace game {

static Quaternion TurnOf(int side) { return FromEuler({0, 90.0f * static_cast<float>(side), 0}); }

Shape& HouseShapes::Put(Vector3 middle, Vector3 size, Color tone, Surface look, float bevel) {
    Shape& shape = Model.Shapes.emplace_back(Shape::Box(middle, size, tone, look));
    shape.Bevel = bevel;
    return shape;
}

Shape& HouseShapes::PutOn(int side, float wall, Vector3 place, Vector3 size, Color tone, Surface look, float bevel) {
    Shape& shape = Put({0, 0, 0}, size, tone, look, bevel);
    shape.Rotation = TurnOf(side);
    // The wall's distance counts as depth before the turn: on side 1 with the wall at 7, {2, 3,
    // 0.1} becomes {2, 3, 7.1} and is then turned by 90 degrees.
    shape.Position = shape.Rotation * Vector3{place.x, place.y, wall + place.z};
    return shape;
}

void HouseShapes::PutLamp(int side, float wall, Vector3 place) {
    PutOn(side, wall, place + Vector3{0, 0, 0.16f}, {0.26f, 0.2f, 0.3f}, {1, 0.86f, 0.62f, 1}, Surface::Glow).Amount =
        1.2f;
    const auto at = [&](float height, float out) {
        return TurnOf(side) * Vector3{place.x, height, wall + place.z + out};
    };
    Model.Glows.push_back({at(place.y, 0.3f), 0.7f, {1, 0.7f, 0.4f, 0.8f}});
    Model.Marks.push_back({at(0, 1.2f), {3.6f, 3.2f}, 1, {0.75f, 0.52f, 0.3f, 1}, 0});
}

}  // namespace game
