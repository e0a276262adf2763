#include "game/units/skills/blows/Detour.h"

#include <gtest/gtest.h>

#include <cmath>

#include "engine/base/Geometry.h"
#include "engine/loop/FrameLoop.h"

namespace game {
namespace {

struct DetourTest : testing::Test {
    ~DetourTest() override { FrameLoop::Reset(); }
    /// Seconds until he reaches a place behind a wall of this width, starting at its middle; 20 if never.
    static float TimeRound(float width) {
        constexpr float Speed = 5, Frame = 0.02f, Longest = 20;  // m/s, s, s
        const Vector3 goal{0, 0, 1};
        Vector3 at{0, 0, -1};
        Detour detour;
        float time = 0;
        for (; time < Longest && Distance(at, goal) > 0.5f; time += Frame) {
            const Vector3 way = goal - at;
            const Vector2 step = detour.Next(at, Normalized(Vector2{way.x, way.z})) * Speed * Frame;
            const bool isAtWall = std::abs(at.x) < width / 2 && std::abs(at.z + step.y) < 0.3f;
            at += Vector3{step.x, 0, isAtWall ? 0 : step.y};
            FrameLoop::Step(Frame);
        }
        return time;
    }
};

TEST_F(DetourTest, AnyoneStoppedByATableRunsRoundIt) {
    EXPECT_LT(TimeRound(0), 0.5f);
    EXPECT_LT(TimeRound(1.5f), 3);
    EXPECT_LT(TimeRound(6), 8);
}

}  // namespace
}  // namespace game
