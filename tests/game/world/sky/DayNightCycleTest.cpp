#include "game/world/sky/DayNightCycle.h"

#include <gtest/gtest.h>

#include "engine/loop/FrameLoop.h"
#include "game/world/sky/DayNightCycleConfig.h"
#include "game/world/sky/DayNightCycleUtility.h"

namespace {

using namespace game;

TEST(DayNightCycleTest, RunsRoundTheClock) {
    DayNightCycleConfig config;
    config.dayDuration = 100;
    config.initialTime = 99;
    DayNightCycle clock(&config);
    clock.Initialize();
    EXPECT_EQ(clock.NormalizedTime().Value(), 0);
    auto after = [&clock](float seconds) {
        FrameLoop::Step(seconds);
        clock.Tick();
        return DayNightCycleUtility::ToString(clock.NormalizedTime().Value());
    };
    EXPECT_EQ(after(1), "00:00");  // the day's last moment
    EXPECT_EQ(after(25), "06:00");
    clock.SetTimeScale(2);
    EXPECT_EQ(after(12.5f), "12:00");
    clock.SetNormalizedTime(0.75f);
    EXPECT_EQ(after(0), "18:00");
    EXPECT_EQ(DayNightCycleUtility::ToString(-1), "00:00");
    FrameLoop::Reset();
}

}  // namespace
