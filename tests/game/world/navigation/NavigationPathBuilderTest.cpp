/*
 * Tests how a path along the waypoints of a city is found, kept and drawn. A builder puts both
 * ends onto links, asks the factory for a search and has the result after a frame; while the hero
 * follows the path, it is shortened without a new search. The factory here runs the search job at
 * once and counts the calls, and the street counts its lookups. The last test goes through the
 * navigation service and measures the lines it draws.
 */
#include "game/world/navigation/NavigationPathBuilder.h"

#include <gtest/gtest.h>

#include "engine/base/Errors.h"
#include "engine/base/Geometry.h"
#include "engine/base/Owned.h"
#include "engine/loop/FrameLoop.h"
#include "engine/scene/SceneObject.h"
#include "game/world/navigation/NavigationPathFactory.h"
#include "game/world/navigation/NavigationService.h"
#include "tests/game/world/navigation/TestStreet.h"

namespace game {
namespace {

/// Answers at once, and counts the searches.
struct Searches final : INavigationPathFactory {
    explicit Searches(INavigationWaypointStorage& storage) : Storage(storage) {}
    Task<std::vector<NavigationWaypointNode>> CalculatePathAsync(NavigationWaypointNode startNode,
                                                                 NavigationWaypointNode endNode) override {
        TaskSource<std::vector<NavigationWaypointNode>> answer;
        // Counted before the outcome is chosen, so refused searches count as well.
        ++Count;
        if (AreTooMany) {
            answer.TrySetError(std::make_exception_ptr(InvalidOperationError("too many")));
        } else {
            // The answer is set before the task is handed out, so the tests depend on no
            // background work.
            answer.TrySetResult(NavigationPathFindingJob().Execute(*Storage.Nodes(), startNode, endNode));
        }
        return answer.GetTask();
    }
    INavigationWaypointStorage& Storage;
    int Count = 0;
    bool AreTooMany = false;
};

//  0 ---10--- 1 ---10--- 2 ---10--- 3        4 ---10--- 5: unreachable
struct NavigationPathBuilderTest : testing::Test {
    NavigationPathBuilderTest() {
        for (float x : {0.0f, 10.0f, 20.0f, 30.0f, 60.0f, 70.0f}) City.Add({x, 0});
        // Links 0-1, 1-2, 2-3 and 4-5. None leads from 3 to 4, so the last two can't be reached
        // from the others.
        for (std::size_t i : {0, 1, 2, 4}) City.Join(i, i + 1);
        Storage.SetNavigationWaypoints(City.Waypoints);
    }
    ~NavigationPathBuilderTest() override { FrameLoop::Reset(); }
    /// The waypoints between the two, "-" while there is no answer.
    static std::string Way(NavigationPathBuilder& builder, float from, float to) {
        // One end is 1 above the street and the other 1 below it, so both have to be moved onto
        // the line first.
        builder.UpdatePath({from, 1}, {to, -1});
        FrameLoop::Step(0.02f);
        const std::optional<NavigationPath> path = builder.TryGetPath();
        // No answer yet and an empty path are different results: "-" and "".
        if (!path) return "-";
        std::string way;
        for (const NavigationWaypointNode& node : path->Path) way += std::to_string(node.Index);
        return way;
    }

    NavigationWaypointStorage Storage;
    TestStreet City{{-5, -50}, 100};
    Searches Factory{Storage};
    Owned<NavigationPathBuilder> FromFirst = MakeOwned<NavigationPathBuilder>(&Storage, &Factory, &City, true);
    Owned<NavigationPathBuilder> FromSecond = MakeOwned<NavigationPathBuilder>(&Storage, &Factory, &City, false);
};

TEST_F(NavigationPathBuilderTest, BeginsAndEndsAtTheSameEndsOfItsLinks) {
    // 4 is on link 0-1 and 26 on link 2-3. With true the path runs between the first ends, 0 and
    // 2; with false between the second ends, 1 and 3.
    EXPECT_EQ(Way(*FromFirst, 4, 26), "012");
    EXPECT_EQ(Way(*FromSecond, 4, 26), "123");
    EXPECT_LT(Distance(FromFirst->TryGetPath()->Start.ClosestPointOnLine, Vector2(4, 0)), 1e-4f);
    EXPECT_EQ(Way(*FromFirst, 4, 65), "");  // it is known that there is no path
}

TEST_F(NavigationPathBuilderTest, KeepsItsPathWhileTheHeroFollowsIt) {
    EXPECT_EQ(Way(*FromFirst, 4, 26), "012");
    EXPECT_EQ(Way(*FromFirst, 8, 26), "012");
    // At 12 he is on link 1-2 and waypoint 0 is behind him: it is dropped from the path, and the
    // count of searches stays at 1.
    EXPECT_EQ(Way(*FromFirst, 12, 26), "12");
    EXPECT_EQ(Factory.Count, 1);
    EXPECT_EQ(City.Lookups, 2);  // once for each end
    // Back at 4 he needs waypoint 0 again, which the shortened path lacks, so there is a second
    // search.
    EXPECT_EQ(Way(*FromFirst, 4, 26), "012");
    EXPECT_EQ(Factory.Count, 2);
}

TEST_F(NavigationPathBuilderTest, TriesAgainWhenThereWereTooManySearches) {
    EXPECT_EQ(Way(*FromFirst, 4, 26), "012");
    Factory.AreTooMany = true;
    // 12 is on link 1-2, whose first end is 1, so the right answer would be "01". While searches
    // are refused the old path stays, and the same request must search again later instead of
    // settling for it.
    EXPECT_EQ(Way(*FromFirst, 4, 12), "012");
    Factory.AreTooMany = false;
    EXPECT_EQ(Way(*FromFirst, 4, 12), "01");
}

TEST_F(NavigationPathBuilderTest, ForgetsThePathsOfAnUnloadedScene) {
    EXPECT_EQ(Way(*FromFirst, 4, 26), "012");
    for (NavigationWaypoint* waypoint : City.Waypoints) waypoint->Object().DestroyNow();
    // The path from before is still in the builder's past, but its waypoints are gone, so the
    // answer must be "-" and not "012".
    EXPECT_EQ(Way(*FromFirst, 900, 26), "-");
}

//  .--o--.
//  |      )    from x to o: 60 m along the long street on the left, 72 m along the many short ones on the right
//  |      )
//  '--x--'
struct Ways : testing::Test, INavigationController {
    // The fixture is itself the controller that the service asks for builders, which puts them on
    // this map and these searches.
    Owned<NavigationPathBuilder> CreateNavigationPathBuilder(bool isWaypoint1Closest) override {
        return MakeOwned<NavigationPathBuilder>(&Storage, &Factory, &City, isWaypoint1Closest);
    }
    ~Ways() override { FrameLoop::Reset(); }

    NavigationWaypointStorage Storage;
    TestStreet City{{-50, -50}, 200};
    Searches Factory{Storage};
};

TEST_F(Ways, TheMapDrawsTheShorterOne) {
    for (Vector2 place : {Vector2{0, 0}, {10, 0}, {0, 50}, {10, 50}, {20, 5}, {20, 15}, {20, 25}, {20, 35}, {20, 45}})
        City.Add(place);
    // On the left it is 5 + 50 + 5 = 60 over three links, on the right 5 + 11.2 + 40 + 11.2 + 5 =
    // 72.4 over eight.
    const std::pair<std::size_t, std::size_t> links[] = {{0, 1}, {2, 3}, {0, 2}, {1, 4}, {4, 5},
                                                         {5, 6}, {6, 7}, {7, 8}, {8, 3}};
    for (const auto& [a, b] : links) City.Join(a, b);
    Storage.SetNavigationWaypoints(City.Waypoints);
    auto solid = MakeOwned<MapLineStorage>(Color{});
    // Taken before the move: afterwards the service owns the storage, and the reference is good
    // for as long as the service lives.
    const MapLineStorage& drawn = *solid;
    NavigationService service(std::move(solid), MakeOwned<MapLineStorage>(Color{}), this);
    // The same request over three frames gives the service time to receive its paths and draw
    // them.
    for (int i = 0; i < 3; ++i) {
        service.UpdatePath({5, -1}, {5, 51});
        FrameLoop::Step(0.02f);
    }
    float length = 0;
    for (const MapLine& line : drawn.Lines()) length += Distance(line.StartPosition, line.EndPosition);
    EXPECT_NEAR(length, 60, 0.1f);
}

}  // namespace
}  // namespace game
