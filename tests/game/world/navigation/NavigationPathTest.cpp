#include <gtest/gtest.h>

#include "game/world/navigation/NavigationPathFactory.h"

namespace game {
namespace {

//  0 - 1 - 2      5: alone
//  |       |
//  3 - - - 4      4 names 2, but 2 does not name 4
std::vector<NavigationWaypointNode> Streets() {
    return {{{0, 0}, {1, 3}, 0},   {{10, 0}, {0, 2}, 1},   {{20, 0}, {1}, 2},
            {{0, -10}, {0, 4}, 3}, {{20, -10}, {3, 2}, 4}, {{50, 50}, {}, 5}};
}

TEST(NavigationPath, FollowsLinksAgainstTheirDirection) {
    const auto nodes = Streets();
    struct {
        std::size_t From, To;
        std::vector<int> Way;
    } cases[] = {
        {0, 0, {0}},
        {0, 2, {0, 1, 2}},
        {2, 4, {2, 4}},           // each is named by the one after it
        {4, 2, {4, 3, 0, 1, 2}},  // not the other way round
        {0, 5, {}},
    };
    for (const auto& c : cases) {
        std::vector<int> way;
        for (const auto& node : NavigationPathFindingJob::Execute(nodes, nodes[c.From], nodes[c.To]))
            way.push_back(node.Index);
        EXPECT_EQ(way, c.Way) << c.From << " to " << c.To;
    }
}

}  // namespace
}  // namespace game
