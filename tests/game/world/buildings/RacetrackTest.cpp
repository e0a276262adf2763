/*
 * Builds a racetrack from five points of a rising quarter turn and probes it with rays: downwards
 * for the road, sideways for the walls. The rays see the environment layer alone, so the track's
 * colliders must be on it.
 */
#include "game/world/buildings/Racetrack.h"

#include <gtest/gtest.h>

#include "engine/loop/FrameLoop.h"
#include "engine/physics/Physics.h"
#include "engine/scene/Layers.h"
#include "engine/scene/SceneObject.h"
#include "engine/scene/Templates.h"
#include "engine/scene/Transform.h"

namespace racetrack_test {

using namespace game;

struct RacetrackTest : testing::Test {
    void TearDown() override { FrameLoop::Reset(); }
    /// Distance to the next thing in this direction; -1: nothing.
    static float Below(Vector3 place, Vector3 direction = {0, -1, 0}) {
        RayHit hit;
        return Physics::Raycast(place, direction, 50, MaskOf(Layer::Environment), {&hit, 1}) > 0 ? hit.Distance : -1;
    }
};

//        z
//   40   +--.
//        |   \      a quarter turn, uphill, 10 m wide
//    0   |    x 40
TEST_F(RacetrackTest, CarriesCarsAndKeepsThemOnIt) {
    // Made inactive, so that the plan is in place before the track is switched on.
    SceneObject* track = Templates::Make("Racetrack", nullptr, false);
    track->Get<Racetrack>()->Plan = {
        .Line = {{0, 5, 0}, {0, 6, 20}, {6, 7, 34}, {20, 8, 40}, {40, 9, 40}}, .Width = 10, .WallHeight = 1};
    track->SetActive(true);
    // 4.5 to either side is just within the half width of 5. The rays start 3 above the planned
    // height, so 3 is the distance expected.
    for (Vector3 place : {Vector3{0, 5, 0.5f}, {4.5f, 6, 19}, {-4.5f, 6, 19}, {6, 7, 34}, {39, 9, 36}}) {
        EXPECT_NEAR(Below(place + Vector3{0, 3, 0}), 3, 0.6f) << place.x << " " << place.z;
    }
    EXPECT_LT(Below({8, 9, 10}), 0) << "beside it there is nothing";
    // At z = 10 the road is about 5.5 high, so a ray at height 6 runs above it and still below the
    // top of the walls, which are 1 high.
    EXPECT_NEAR(Below({0, 6, 10}, {1, 0, 0}), 5, 0.5f) << "walls stand on both edges";
    EXPECT_NEAR(Below({0, 6, 10}, {-1, 0, 0}), 5, 0.5f);
}

}  // namespace racetrack_test
