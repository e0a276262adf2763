#include <gtest/gtest.h>

#include "game/world/navigation/NavigationPathFactory.h"

namespace game {
namespace {

//  0 - 1 - 2      5: alone
//  |       |
//  3 - - - 4      4 links to 2, but 2 doesn't link to 4
NavigationWaypointGraph Streets() {
    return {{{{0, 0}, 0}, {{10, 0}, 1}, {{20, 0}, 2}, {{0, -10}, 3}, {{20, -10}, 4}, {{50, 50}, 5}},
            {{0, 2}, {2, 2}, {4, 1}, {5, 2}, {7, 2}, {9, 0}},
            {1, 3, 0, 2, 1, 0, 4, 3, 2}};
}

TEST(NavigationPath, FollowsLinksAgainstTheirDirection) {
    const NavigationWaypointGraph streets = Streets();
    NavigationPathFindingJob job;  // shared by all: a search leaves no traces
    struct {
        std::size_t From, To;
        std::vector<int> Way;
    } cases[] = {
        {0, 0, {0}},
        {0, 2, {0, 1, 2}},
        {2, 4, {2, 4}},           // each is linked from the next one
        {4, 2, {4, 3, 0, 1, 2}},  // but not in the other direction
        {0, 5, {}},
    };
    for (const auto& c : cases) {
        std::vector<int> way;
        for (const auto& node : job.Execute(streets, streets.Nodes[c.From], streets.Nodes[c.To]))
            way.push_back(node.Index);
        EXPECT_EQ(way, c.Way) << c.From << " to " << c.To;
    }
}

}  // namespace
}  // namespace game
