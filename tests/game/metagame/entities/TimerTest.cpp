/*
 * A plain timer and one that can be paused are driven by a clock that the tests move by hand. What
 * a timer knows is kept in its state, so a second timer on the same state carries on.
 */
#include "game/metagame/entities/Timer.h"

#include <gtest/gtest.h>

#include "engine/base/Errors.h"
#include "game/metagame/state/ActivityStates.h"
#include "game/metagame/state/OfferStates.h"
#include "tests/game/fakes/TestClock.h"

namespace game {
namespace {

TEST(Timer, FollowsRealTime) {
    TestClock clock;
    auto state = std::make_shared<TimerState>();
    Timer timer(state, &clock);
    EXPECT_FALSE(timer.IsStarted() || timer.IsExpired());
    // A timer that never started shows full progress without being expired.
    EXPECT_EQ(timer.Progress(), 1);
    timer.Start(clock.Minutes(60));
    clock.Pass(15);
    EXPECT_FLOAT_EQ(Timer(state, &clock).Progress(), 0.25f);
    // The argument is taken off the time that is left: 45 - 30 = 15 minutes. Another 31 is more
    // than that, so the timer expires.
    timer.ChangeDuration(clock.Minutes(30));
    EXPECT_EQ(timer.RemainingTime(), clock.Minutes(15));
    timer.ChangeDuration(clock.Minutes(31));
    EXPECT_TRUE(timer.IsExpired());
    EXPECT_THROW(timer.Start(clock.Minutes(-1)), ArgumentError);
    timer.Stop();
    EXPECT_FALSE(timer.IsStarted());
}

// started    paused           resumed                 over
// ├── 10 ────┤······ 120 ·····├───────── 50 ──────────┤
TEST(PausableTimer, APauseMovesItsEnd) {
    TestClock clock;
    PausableTimer timer(std::make_shared<PausableTimerState>(), &clock);
    timer.Start(clock.Minutes(60));
    clock.Pass(10);
    // Resuming a running timer changes nothing.
    timer.Resume();
    timer.Pause();
    clock.Pass(60);
    // A second Pause doesn't move the start of the first, so 60 - 10 = 50 minutes remain.
    timer.Pause();
    clock.Pass(60);
    EXPECT_TRUE(timer.IsPaused());
    EXPECT_EQ(timer.RemainingTime(), clock.Minutes(50));
    timer.Resume();
    EXPECT_EQ(timer.RemainingTime(), clock.Minutes(50));
    clock.Pass(50);
    EXPECT_TRUE(timer.IsExpired());
    // An expired timer can't be paused.
    timer.Pause();
    EXPECT_FALSE(timer.IsPaused());
}

}  // namespace
}  // namespace game
