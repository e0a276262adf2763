/*
 * Tests named countdown timers against a replaced system clock that follows the frame loop's real
 * time. Handlers append seconds and "! " for a trigger to one log, which After returns and
 * empties, so each check sees only what came since the last.
 */
#include "game/common/timers/Timer.h"

#include <gtest/gtest.h>

#include "engine/loop/Clock.h"
#include "engine/loop/FrameLoop.h"
#include "game/common/timers/TimerManager.h"

namespace game::DefaultUtils {
namespace {

const DateTime Start = DateTime::FromDate(2026, 1, 1);

struct TimerTest : testing::Test {
    TimerTest() {
        DateTime::SetClock([] { return Start + TimeSpan::FromSeconds(Clock::PreciseRealTime()); });
    }
    ~TimerTest() override {
        DateTime::SetClock(nullptr);
        FrameLoop::Reset();
    }
    void Listen(Timer& timer) {
        timer.TimerUpdateAction().Add({&timer, [this](int seconds) { Log += std::to_string(seconds) + " "; }});
        timer.TimerTriggerAction().Add({&timer, [this] { Log += "! "; }});
    }
    std::string After(float seconds) {
        // Adding 0.5 rounds to the nearest tenth, so a product just below 21 still gives 21 steps.
        for (int i = 0; i < static_cast<int>(seconds * 10 + 0.5f); ++i) FrameLoop::Step(0.1f);
        return std::exchange(Log, {});
    }
    TimerManager Manager;
    std::string Log;
};

TEST_F(TimerTest, CountsDownEvenWhileTheGameIsPausedOrClosed) {
    {
        Timer timer("Shop", 60, false, false);
        Listen(timer);
        timer.Start(TimeSpan::FromSeconds(3.5));
        Clock::SetTimeScale(0);
        // Start reports 3 at once, and a second later 2.5 s are left, cut to 2.
        EXPECT_EQ(After(1), "3 2 ");
    }
    EXPECT_EQ(After(0.5f), "");
    // The same name finds the stored moment: 1.5 of the 3.5 s are gone, so 2 remain, without a
    // Start call.
    Timer again("Shop", 60, false, true);
    Listen(again);
    EXPECT_EQ(After(2.1f), "1 ! ");
    EXPECT_FALSE(again.IsStarted());
}

TEST_F(TimerTest, SetsItsNextMomentItself) {
    Timer timer("Daily", 2, true, false);
    Listen(timer);
    timer.Start();
    // Throws away what Start itself logged.
    After(0);
    EXPECT_EQ(After(4.5f), "1 ! 1 ! ");
}

TEST_F(TimerTest, AHandlerMaySetTheNextMoment) {
    Timer timer("Wave", 0, false, false);
    timer.TimerTriggerAction().Add({&timer, [&] { timer.Start(TimeSpan::FromSeconds(5)); }});
    // Half a second is zero whole seconds, so the trigger fires inside Start, before Listen adds
    // its handlers: no "! " is logged.
    timer.Start(TimeSpan::FromSeconds(0.5));
    Listen(timer);
    EXPECT_TRUE(timer.IsStarted());
    EXPECT_EQ(After(1.1f), "4 ");
}

TEST_F(TimerTest, FormatsTheTimeLeft) {
    Timer timer("Offer", 0, false, false);
    // 30 hours are a day and 6 hours; the format drops the day.
    timer.SetNextTriggerTime(Start + TimeSpan::FromSeconds(30 * 3600 + 65));
    EXPECT_EQ(timer.GetFormatedTime("{0:00}:{1:00}:{2:00}"), "06:01:05");
    EXPECT_EQ(Timer("Never", 0, false, false).Seconds(), -2147483647 - 1);
}

}  // namespace
}  // namespace game::DefaultUtils
