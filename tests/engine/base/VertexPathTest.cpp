#include "engine/base/VertexPath.h"

#include <gtest/gtest.h>

#include "engine/base/Geometry.h"

namespace {

using namespace engine;

//  ____            a straight line, then a quarter circle to the right with a radius of 10
//      \           .
TEST(VertexPath, HasMoreVerticesWhereTheCurveTurns) {
    constexpr float Handle = 5.5228f;
    BezierPath curve{
        {{0, 0, 0}, {10, 0, 0}, {20, 0, 0}, {30, 0, 0}, {30 + Handle, 0, 0}, {40, 0, -10 + Handle}, {40, 0, -10}}};
    VertexPath path(curve, 5, 0.5f, 0.15f);
    EXPECT_NEAR(path.Length(), 30 + 15.708f, 0.1f);
    EXPECT_LT(Distance(path.PointAtDistance(15), Vector3{15, 0, 0}), 0.05f);
    EXPECT_LT(Distance(path.PointAtDistance(99), Vector3{40, 0, -10}), 0.01f);
    EXPECT_GT(path.DirectionAtDistance(5).x, 0.999f);
    EXPECT_LT(path.DirectionAtDistance(45).z, -0.99f);
    EXPECT_NEAR(path.ClosestDistance({12, 3, 5}), 12, 0.05f);
    int straight = 0;
    for (Vector3 vertex : path.Vertices()) straight += vertex.x < 29 ? 1 : 0;
    EXPECT_EQ(straight, 1);
    EXPECT_GT(path.Vertices().size(), 12u);
    EXPECT_EQ(VertexPath().PointAtDistance(3), Vector3(0));
}

}  // namespace
