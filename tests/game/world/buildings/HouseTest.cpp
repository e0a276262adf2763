/*
 * Builds a brick house from 60 seeds and measures how far its shapes stick out of the side and
 * back walls at body height. The front is not measured.
 */
#include "game/world/buildings/House.h"

#include <gtest/gtest.h>

#include <algorithm>
#include <cmath>
#include <glm/common.hpp>

#include "engine/scene/Assets.h"
#include "game/world/buildings/HouseStyle.h"

namespace game {
namespace {

/// People run along walls so close that they would vanish into anything that sticks out, and only the house itself is
/// solid.
TEST(HouseTest, KeepsQuietSidesFlatWherePeopleRunAlong) {
    constexpr float Flat = 0.31f, Knee = 0.4f, Head = 1.8f;  // m
    const Vector3 size{14, 16, 12};
    for (int seed = 1; seed <= 60; ++seed) {
        const ShapeModel model = BuildHouse({.Style = Assets::Load<HouseStyle>("Brick"),
                                             .Size = size,
                                             .Seed = seed,
                                             .OpenRight = true,
                                             .OpenLeft = true},
                                            *Assets::Load<ShopStyles>("Shops"));
        for (const Shape& shape : model.Shapes) {
            // Half the extent along the world axes: a quarter turn about y makes {1, 2, 3} into
            // {3, 2, -1}, and abs drops the sign.
            const Vector3 half = glm::abs(shape.Rotation * (shape.Size * 0.5f));
            // What is wholly above the head or below the knee is not in a runner's way.
            if (shape.Position.y - half.y > Head || shape.Position.y + half.y < Knee) continue;
            // The side walls are at x = -7 and 7: a shape centred at 7 and 0.4 wide reaches 7.2
            // and so sticks out by 0.2.
            const float aside = std::abs(shape.Position.x) + half.x - size.x / 2;
            const float behind = half.z - shape.Position.z - size.z / 2;
            // The larger of the two counts; a shape inside the walls gives negative values and
            // passes.
            EXPECT_LT(std::max(aside, behind), Flat) << "house " << seed << ", at a height of " << shape.Position.y;
        }
    }
}

}  // namespace
}  // namespace game
