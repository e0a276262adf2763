#include "game/performance/PerformanceTracker.h"

#include <gtest/gtest.h>

namespace game {
namespace {

TEST(PerformanceTracker, CountsSlowFramesFromItsStartToItsEnd) {
    PerformanceTracker tracker;
    tracker.TrackFrameFPS(5);  // not started yet
    tracker.Start(30, 26);
    for (int fps : {29, 27, 25, 40, 40, 40, 40, 40, 40, 40}) tracker.TrackFrameFPS(fps);
    tracker.TrackFrameInBattleFPS(25);
    tracker.TrackFrameInBattleFPS(40);
    const PerformanceTrackingData data = tracker.Stop();
    tracker.TrackFrameFPS(1);
    EXPECT_EQ(data.AverageFps, 36);
    EXPECT_FLOAT_EQ(data.SlowFrameRatio, 0.3f);
    EXPECT_FLOAT_EQ(data.SlowFrameRatio2, 0.1f);
    EXPECT_FLOAT_EQ(data.InBattleSfr, 0.5f);
    EXPECT_FLOAT_EQ(data.InBattlePercent, 20);
    EXPECT_EQ(data.MinFps, 25);
    EXPECT_EQ(tracker.GetPerformanceTrackingData().MinFps, 25);
    tracker.Start(30, 26);
    EXPECT_EQ(tracker.Stop().AverageFps, 0);
}

}  // namespace
}  // namespace game
