#include "game/city/traffic/driving/CarAIWaypointsPath.h"

#include <gtest/gtest.h>

#include "engine/base/Geometry.h"
#include "engine/loop/FrameLoop.h"
#include "engine/scene/SceneObject.h"
#include "game/world/navigation/INavigationController.h"
#include "game/world/navigation/NavigationPathBuilder.h"
#include "game/world/navigation/NavigationPathFactory.h"
#include "tests/game/world/navigation/TestStreet.h"

namespace game {
namespace {

//  2 --- 3      The car is at 0, its target beyond 3.
//  |
//  0 --- 1
struct CarAIWaypointsPathTest : testing::Test, INavigationController {
    CarAIWaypointsPathTest() {
        for (Vector2 at : {Vector2{0, 0}, {20, 0}, {0, 20}, {20, 20}}) Street.Add(at);
        Street.Join(0, 1);
        Street.Join(0, 2);
        Street.Join(2, 3);
        Storage.SetNavigationWaypoints(Street.Waypoints);
    }
    void TearDown() override { FrameLoop::Reset(); }
    Owned<NavigationPathBuilder> CreateNavigationPathBuilder(bool isWaypoint1Closest) override {
        return MakeOwned<NavigationPathBuilder>(&Storage, &Factory, &Street, isWaypoint1Closest);
    }
    void Calculate(Vector2 from, Vector2 to) {
        Path.CalculatePath(from, to);
        for (int i = 0; i < 100 && !Path.TryTakePath(); ++i) FrameLoop::Step(1 / 60.0f);
    }
    TestStreet Street{{-5, -5}, 100};
    NavigationWaypointStorage Storage;
    NavigationPathFactory Factory{&Storage};
    CarAIWaypointsPath Path{*this};
};

TEST_F(CarAIWaypointsPathTest, LeadsRoundTheCornerToTheEnd) {
    Calculate({0, 1}, {19, 21});
    ASSERT_GE(Path.WaypointsCount(), 2);
    EXPECT_EQ(Path.GetPointOnPath(1000.0f), Vector2(19, 21));
    float distance = 0;
    const Vector2 corner = Path.GetDistanceNearestPointOnPath(distance, {-3, 20});
    EXPECT_LT(Distance(corner, Vector2{0, 20}), 0.1f) << "not across the block";
    EXPECT_LT(Distance(Path.GetPointOnPath(distance + 5), Vector2{5, 20}), 0.1f);
}

TEST_F(CarAIWaypointsPathTest, IsStraightWhereThereAreNoStreets) {
    Calculate({500, 500}, {500, 540});
    EXPECT_EQ(Path.WaypointsCount(), 2);
    EXPECT_FLOAT_EQ(Path.PathDistance(), 40);
    EXPECT_EQ(Path.GetPointOnPath(10.0f), Vector2(500, 510));
}

}  // namespace
}  // namespace game
