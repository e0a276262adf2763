/*
 * Builds small roads from corner points and checks the positions, directions and distances derived
 * from them. Road answers in its own direction, from first point to last, while RoadContext adds a
 * side and a lane and counts along the direction of travel. RoadSystem then links road ends
 * through intersections, whose lane connections bend from one lane into another.
 */
#include <gtest/gtest.h>

#include "engine/base/Geometry.h"
#include "engine/scene/SceneObject.h"
#include "game/city/traffic/roads/RoadSystem.h"

namespace {

using namespace game;

Road RoadThrough(std::initializer_list<Vector3> corners) {
    Road road;
    // The index names the point to insert after, so the first call passes -1. The cast comes
    // before the subtraction because an unsigned size of 0 would wrap around.
    for (Vector3 corner : corners) road.AddPoint(static_cast<int>(road.points.size()) - 1, corner);
    road.Initialize();
    return road;
}

void ExpectNear(Vector3 is, Vector3 wanted) {
    EXPECT_LT(Distance(is, wanted), 1e-4f) << is.x << ' ' << is.y << ' ' << is.z;
}

TEST(RoadTest, LanesLieOnTheirSides) {
    Road road = RoadThrough({{0, 0, 0}, {0, 0, 10}, {0, 0, 30}});
    EXPECT_EQ(road.distance, 30);
    ExpectNear(road.GetPointOnLane(true, 0, 0), {2.5f, 0, 0});
    ExpectNear(road.GetPointOnLane(false, 0, 0), {-2.5f, 0, 0});
    ExpectNear(road.GetPointOnLane(true, 0, 20.0f), {2.5f, 0, 20});
    // Lane 0 runs 2.5 from the centre line and the roadside another 5 further out.
    ExpectNear(road.GetPointOnLane(true, 3, 20.0f), {7.5f, 0, 20});  // no lane: the roadside
    ExpectNear(road.GetRoadSidePosition(true, 2), {7.5f, 0, 30});
    // Here the flag picks the end of the road, not the side: at the first point, traffic leaves on
    // the backward lane and enters on the forward one.
    ExpectNear(road.GetOutPosition(true, 0), {-2.5f, 0, 0});
    ExpectNear(road.GetInPosition(true, 0), {2.5f, 0, 0});
    ExpectNear(road.GetInPosition(true, 1), {0, 0, 0});
}

TEST(RoadTest, PlacesBesideItAreFoundOnIt) {
    Road road = RoadThrough({{0, 0, 0}, {0, 0, 10}, {0, 0, 30}});
    EXPECT_NEAR(road.GetClosestDistance({4, 0, 20}), 20, 1e-4f);
    // A place past the end is clamped to the road's length.
    EXPECT_NEAR(road.GetClosestDistance({4, 0, 99}), 30, 1e-4f);
    ExpectNear(road.GetClosestPositionOnLane(false, {4, 0, 7}, 0), {-2.5f, 0, 7});
}

TEST(RoadTest, CornersLookHalfwayIntoBothDirections) {
    Road road = RoadThrough({{0, 0, 0}, {0, 0, 10}, {10, 0, 10}});
    // The middle point takes the normalized sum of the directions before and after it.
    ExpectNear(road.points[1].direction, Normalized(Vector3{1, 0, 1}));
    // Index 3 is past the last point and comes back unchanged. Removing the last point returns the
    // one before it, whose direction then follows the remaining segment.
    EXPECT_EQ(road.RemovePoint(3), 3);
    EXPECT_EQ(road.RemovePoint(2), 1);
    ExpectNear(road.points[1].direction, {0, 0, 1});
}

TEST(RoadTest, ALaneBackwardsIsCountedInItsOwnDirection) {
    Road road = RoadThrough({{0, 0, 0}, {0, 0, 10}, {0, 0, 30}});
    RoadContext back{&road, false, 0};
    ExpectNear(back.GetInPosition(), {-2.5f, 0, 30});
    ExpectNear(back.GetOutPosition(), {-2.5f, 0, 0});
    // 5 along the backward lane is 30 - 5 = 25 along the road.
    ExpectNear(back.GetPointOnLane(5.0f), {-2.5f, 0, 25});
    ExpectNear(back.GetInDirection(), {0, 0, -1});
    EXPECT_NEAR(back.GetClosestDistance({0, 0, 25}), 5, 1e-4f);
    EXPECT_FALSE(back.IsRoadSide());

    // Without a road, a context answers with the origin and the forward axis instead of failing.
    RoadContext none;
    ExpectNear(none.GetInPosition(), {0, 0, 0});
    ExpectNear(none.GetInDirection(), {0, 0, 1});
}

TEST(RoadTest, CrossingsJoinTheEndsOfRoads) {
    // Created inactive, so that roads and intersections are in place before the system is
    // activated.
    auto* scene = SceneObject::Create("Roads", nullptr, false);
    auto* system = scene->Add<RoadSystem>();
    system->roads = {RoadThrough({{0, 0, 0}, {0, 0, 50}}), RoadThrough({{10, 0, 60}, {60, 0, 60}})};
    Intersection crossing;
    crossing.connectedRoads = {{0, false}, {1, true}};
    // The lanes end at {2.5, 0, 50} and begin at {10, 0, 57.5}; the given point is the corner
    // where their lines meet.
    crossing.connections.emplace_back(system->roads, 0, 1, 0, 0, Vector3{2.5f, 0, 57.5f});
    system->intersections = {crossing};
    scene->SetActive(true);

    const Intersection* out = system->GetOutIntersection({&system->roads[0], true, 0});
    ASSERT_EQ(out, &system->intersections[0]);
    // The backward lane leaves at the first point, where no crossing is connected.
    EXPECT_EQ(system->GetOutIntersection({&system->roads[0], false, 0}), nullptr);
    const LaneConnection& turn = out->connections[0];
    EXPECT_FALSE(turn.outRoadFirstPointConnected);
    EXPECT_TRUE(turn.inRoadFirstPointConnected);
    ExpectNear(turn.GetPositionOnConnection(0), {2.5f, 0, 50});
    ExpectNear(turn.GetPositionOnConnection(1), {10, 0, 57.5f});
    ExpectNear(turn.GetInDirection(), {1, 0, 0});
    // The curve is longer than the straight line of about 10.6 and shorter than the 15 by way of
    // the corner.
    EXPECT_NEAR(turn.distance, 12.2f, 0.3f);
    scene->DestroyNow();
}

}  // namespace
