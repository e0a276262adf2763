/*
 * Starts the delayed, gradual and blinking routines under test with the fixture as their owner and
 * steps the frame loop by hand. Actions and progress callbacks append to one log, which After
 * returns and empties, so each expectation covers what was logged since the previous one. A frame
 * lasts 0.25 s unless a test says otherwise, and the expected texts are worked out from that. The
 * time scale and the pause flag are static, so a value set in a test also affects the routines
 * started later in it.
 */
#include "game/common/routines/CoroutineExtention.h"

#include <gtest/gtest.h>

#include "engine/loop/Clock.h"
#include "engine/loop/FrameLoop.h"
#include "engine/render/ShapeRenderer.h"
#include "engine/scene/SceneObject.h"

namespace game {
namespace {

struct CoroutineExtentionTest : testing::Test, Lifetime {
    ~CoroutineExtentionTest() override { FrameLoop::Reset(); }
    void Start(Routine routine) { routine.Start(*this); }
    CoroutineExtention::Action Say(std::string word) {
        return {this, [this, word] { Log += word; }};
    }
    std::string After(int frames, float seconds = 0.25f) {
        for (int i = 0; i < frames; ++i) FrameLoop::Step(seconds);
        return std::exchange(Log, {});
    }
    std::string Log;
};

TEST_F(CoroutineExtentionTest, WaitsThenActs) {
    Start(CoroutineExtention::WaitAndStart(0.5f, Say("a")));
    Start(CoroutineExtention::WaitForFramesAndStart(3, Say("b")));
    Start(CoroutineExtention::WaitForFramesAndStart(0, Say("c")));
    Start(CoroutineExtention::WaitForEndOfFrameAndStart(Say("d")));
    // A missing action is allowed: the wait simply ends without a call.
    Start(CoroutineExtention::WaitAndStart(0.5f, nullptr));
    // The wait of 0.5 s ends in the second frame (2 × 0.25) and the wait for 3 frames in the
    // third, which leaves "c" and "d" for the first.
    EXPECT_EQ(After(1), "cd");
    EXPECT_EQ(After(1), "a");
    EXPECT_EQ(After(1), "b");
    Clock::SetTimeScale(0);
    // Scaled time stands still here, so "e" can only come from a wait that counts unscaled
    // seconds.
    Start(CoroutineExtention::WaitForRealTimeAndStart(0.5f, Say("e")));
    EXPECT_EQ(After(2), "e");
}

TEST_F(CoroutineExtentionTest, LerpsFrom0To1) {
    // Logs progress as a whole percentage: 0.25 becomes "25 ".
    CoroutineExtention::Progress tell{this,
                                      [this](float t) { Log += std::to_string(static_cast<int>(t * 100)) + " "; }};
    CoroutineExtention::IsPaused = true;
    Start(CoroutineExtention::StartLerp(1, tell, Say("end")));
    // While paused not even the initial 0 is reported.
    EXPECT_EQ(After(3), "");
    CoroutineExtention::IsPaused = false;
    // One second at 0.25 s a frame gives four steps after the 0. The end action follows a frame
    // later than the 100.
    EXPECT_EQ(After(5), "0 25 50 75 100 ");
    EXPECT_EQ(After(1), "end");
    Start(CoroutineExtention::StartLerp(0, tell, Say("end")));
    // Without a duration there is nothing to divide by: progress jumps to 1 and the end action
    // follows in the same frame.
    EXPECT_EQ(After(1), "100 end");
    Start(CoroutineExtention::EndOfFrameLerp(0.5f, tell, Say("end")));
    // This variant reports twice per value; a frame is half of the 0.5 s, hence steps of 50.
    EXPECT_EQ(After(3), "0 0 50 50 100 100 end");
}

TEST_F(CoroutineExtentionTest, BlinksAndEndsSwitchedOn) {
    auto* object = SceneObject::Create("Lamp");
    std::vector<Ref<Renderer>> renderers{object->Add<ShapeRenderer>(),
                                         SceneObject::Create("Gone")->Add<ShapeRenderer>()};
    Start(CoroutineExtention::BlinkCoroutine(renderers, 0, 1, Say("end")));
    // One renderer disappears while the routine is running, which must neither break it nor stop
    // the other from blinking.
    renderers[1]->Object().Destroy();
    int changes = 0;
    bool wasOn = true;
    for (int i = 0; i < 59; ++i) {
        FrameLoop::Step(1 / 60.0f);
        if (renderers[0]->IsEnabled() != wasOn) ++changes;
        wasOn = renderers[0]->IsEnabled();
    }
    EXPECT_GT(changes, 4);
    // 59 + 5 frames of 1/60 s are a little more than one second, so by now the end action has run,
    // and exactly once.
    EXPECT_EQ(After(5, 1 / 60.0f), "end");
    EXPECT_TRUE(renderers[0]->IsEnabled());
}

TEST_F(CoroutineExtentionTest, RestoresTheTimeScaleInRealTime) {
    Clock::SetTimeScale(0.2f);
    Start(CoroutineExtention::RestoreTimeScale(0.5f));
    After(1);
    // Half of the 0.5 s has passed in real time: 0.2 + 0.8 × 0.5 = 0.6. Measured in scaled time,
    // the frame would have counted for far less.
    EXPECT_FLOAT_EQ(Clock::TimeScale(), 0.6f);
    After(1);
    EXPECT_EQ(Clock::TimeScale(), 1);
    Clock::SetTimeScale(0.2f);
    Start(CoroutineExtention::RestoreTimeScale(0));
    EXPECT_EQ(Clock::TimeScale(), 0.2f);

    Clock::SetTimeScale(0.2f);
    Start(CoroutineExtention::RestoreTimeScale(0.5f));
    After(1);
    Clock::SetTimeScale(0);
    // Five seconds, ten times the duration. A restoration that kept writing its own value would
    // have ended the pause.
    After(20);
    EXPECT_EQ(Clock::TimeScale(), 0) << "the player paused meanwhile";
}

}  // namespace
}  // namespace game
