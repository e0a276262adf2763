#include "game/world/navigation/NavigationService.h"

#include <gtest/gtest.h>

#include "engine/loop/FrameLoop.h"
#include "engine/scene/SceneObject.h"
#include "engine/scene/Transform.h"

namespace game {
namespace {

/// Waypoints along a street:  0 ---- 1 ---- 2 ---- 3, ten metres apart.
struct MapLines : testing::Test {
    MapLines() {
        FrameLoop::Reset();
        for (int i = 0; i < 4; ++i) {
            SceneObject* object = SceneObject::Create("Waypoint");
            object->GetTransform().SetPosition({10.0f * static_cast<float>(i), 0, 0});
            Waypoints.push_back(object->Add<NavigationWaypoint>());
        }
    }
    ~MapLines() override { FrameLoop::Reset(); }
    NavigationLine On(int closest, int farthest, float x) { return {Waypoints[closest], Waypoints[farthest], {x, 0}}; }
    NavigationPath Path(std::vector<int> nodes, NavigationLine start, NavigationLine end) {
        NavigationPath path{{}, start, end};
        for (int i : nodes) path.Path.push_back({Waypoints[i]->Position(), i});
        return path;
    }
    /// "4-10 25-20 10-20"
    static std::string Drawn(const NavigationPath& path) {
        std::vector<MapLine> lines;
        NavigationPathUtility::CreateMapLines(path, lines);
        std::string text;
        for (const MapLine& line : lines) {
            text += (text.empty() ? "" : " ") + std::to_string(static_cast<int>(line.StartPosition.x)) + "-" +
                    std::to_string(static_cast<int>(line.EndPosition.x));
        }
        return text;
    }
    std::vector<NavigationWaypoint*> Waypoints;
};

TEST_F(MapLines, NeverDoubleBackAtTheEndsOfAPath) {
    struct Case {
        const char* Name;
        NavigationPath Way;
        const char* Lines;
    };
    const Case cases[] = {
        {"both on one link", Path({0}, On(0, 1, 4), On(0, 1, 8)), "4-8"},
        {"round one waypoint", Path({1}, On(1, 0, 4), On(1, 2, 15)), "4-10 10-15"},
        {"along the first and the last link", Path({0, 1, 2, 3}, On(0, 1, 4), On(3, 2, 25)), "4-10 20-25 10-20"},
        {"away from both", Path({1, 2}, On(1, 0, 4), On(2, 3, 25)), "4-10 20-25 10-20"},
        {"there and back on one link", Path({0, 1}, On(0, 1, 4), On(1, 0, 8)), "4-8"},
    };
    for (const Case& c : cases) EXPECT_EQ(Drawn(c.Way), c.Lines) << c.Name;
}

}  // namespace
}  // namespace game
