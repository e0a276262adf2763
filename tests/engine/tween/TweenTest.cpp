/*
 * Runs tweens on one box in frames of 0.1 seconds and checks values at chosen moments against
 * hand-worked numbers. It covers single tweens, sequences, loops, easing, speed, pause and
 * killing. Progress is read from the box itself, from Told, which collects the values handed to a
 * callback, and from Log, which gets a character for each notification. Linear easing is set
 * wherever a value in the middle has to be exact.
 */
#include "engine/tween/Tween.h"

#include <gtest/gtest.h>

#include <algorithm>
#include <string>
#include <utility>
#include <vector>

#include "engine/loop/Clock.h"
#include "engine/loop/FrameLoop.h"
#include "engine/scene/SceneObject.h"

namespace engine {
namespace {

struct TweenTest : testing::Test, Lifetime {
    Transform& Box = SceneObject::Create("box")->GetTransform();
    std::string Log;
    std::vector<float> Told;
    void Tell(float value) { Told.push_back(value); }
    void Note() { Log += '!'; }
    void TearDown() override { FrameLoop::Reset(); }
    static void Frames(int count) {
        for (int i = 0; i < count; ++i) FrameLoop::Step(0.1f);
    }
    float X() const { return Box.Position().x; }
};

TEST_F(TweenTest, ReachesItsExactEndAndThenReportsIt) {
    Tween tween =
        Tween::Value(2, 4, 0.2f, {this, &TweenTest::Tell}).SetEase(Ease::Linear).OnComplete({this, &TweenTest::Note});
    // One frame more than the 0.2 seconds need: the values are 3 and 4, and the third frame must
    // not report another.
    Frames(3);
    ASSERT_EQ(Told.size(), 2u);
    EXPECT_FLOAT_EQ(Told[0], 3);
    EXPECT_EQ(Told[1], 4);
    EXPECT_EQ(Log, "!");
    EXPECT_FALSE(tween.IsActive());
}

// move 0 -> 1 | wait 0.1 | call | back by 3 from there
TEST_F(TweenTest, ASequencePlaysItsPartsInTurnAndLoopsFromTheStart) {
    // One pass takes 0.4 seconds: the move until 0.2, the wait until 0.3, then the call and the
    // way back. Frame 4 therefore ends at 1 - 3 = -2, and frame 8 ends the second pass at the same
    // place.
    Tween::Sequence()
        .Append(Tween::Move(Box, {1, 0, 0}, 0.2f).SetEase(Ease::Linear))
        .AppendInterval(0.1f)
        .AppendCallback({this, &TweenTest::Note})
        .Append(Tween::LocalMoveBy(Box, {-3, 0, 0}, 0.1f))
        .SetLoops(2);
    Frames(1);
    EXPECT_NEAR(X(), 0.5f, 1e-4f);
    Frames(2);
    EXPECT_NEAR(X(), 1, 1e-4f);
    Frames(1);
    EXPECT_NEAR(X(), -2, 1e-3f);
    EXPECT_EQ(Log, "!");
    // Frame 6 is the end of the second pass's move, which is back at 1 and has not yet made the
    // second call.
    Frames(2);
    EXPECT_NEAR(X(), 1, 1e-3f);
    Frames(3);
    EXPECT_NEAR(X(), -2, 1e-3f);
    EXPECT_EQ(Log, "!!");
}

TEST_F(TweenTest, SomeOvershootAndComeBack) {
    Tween::Move(Box, {1, 0, 0}, 0.4f).SetEase(Ease::OutBack);
    Tween::Turn(Box, {0, 90, 0}, 0.4f).SetEase(Ease::InBack);
    // Halfway through, OutBack is already beyond its goal, while InBack is still turning the wrong
    // way, so the forward direction has a negative x.
    Frames(2);
    EXPECT_GT(X(), 1.05f);
    EXPECT_LT(Box.Forward().x, -0.05f);
    Frames(3);
    EXPECT_EQ(X(), 1);
    EXPECT_NEAR(Box.Forward().x, 1, 1e-4f);
}

TEST_F(TweenTest, APunchSwingsOutAndBackWithoutFlicker) {
    Tween::PunchScale(Box, Vector3{1}, 0.25f);
    float largest = 1;
    int turns = 0;
    bool wasLarger = true;
    for (int i = 0; i < 20; ++i) {
        FrameLoop::Step(1 / 60.0f);
        const float scale = Box.LocalScale().x;
        largest = std::max(largest, scale);
        // Counts crossings of the resting size 1. Scales of 1.5, 0.9 and 1 give one turn, at 0.9;
        // a scale of exactly 1 is skipped and leaves wasLarger as it was.
        turns += scale != 1 && (scale > 1) != std::exchange(wasLarger, scale >= 1);
    }
    EXPECT_GT(largest, 1.6f);
    EXPECT_EQ(turns, 1);
    EXPECT_EQ(Box.LocalScale().x, 1);
}

TEST_F(TweenTest, ALongDistanceTakesLongerAtTheSameSpeed) {
    Box.SetPosition({1, 0, 0});
    // With SetSpeed the time follows from the distance: 3 units at 10 per second take 0.3 seconds,
    // not the 1 given to Move. After 0.2 seconds the box is at 1 + 2 = 3.
    Tween tween = Tween::Move(Box, {4, 0, 0}, 1).SetSpeed(10).SetEase(Ease::Linear);
    Frames(2);
    EXPECT_NEAR(X(), 3, 1e-3f);
    Frames(2);
    EXPECT_FALSE(tween.IsActive());
}

TEST_F(TweenTest, YoyoGoesBackAndPauseStopsOnlyScaledOnes) {
    Tween::Move(Box, {1, 0, 0}, 0.2f).SetEase(Ease::Linear).SetLoops(2, true);
    // 0.2 seconds out and 0.1 back leave the box at half the distance.
    Frames(3);
    EXPECT_NEAR(X(), 0.5f, 1e-3f);
    // Stops the move where it is, while the unscaled tween still reaches its end.
    Clock::SetTimeScale(0);
    Tween::Scale(Box, 3, 0.1f).SetUnscaled();
    Frames(2);
    EXPECT_NEAR(X(), 0.5f, 1e-3f);
    EXPECT_EQ(Box.LocalScale().x, 3);
}

TEST_F(TweenTest, KilledItStaysWhereItIsAndItsTargetMayGo) {
    Tween tween = Tween::Move(Box, {1, 0, 0}, 0.2f).SetEase(Ease::Linear);
    tween.OnComplete({this, [this] { Log += 'c'; }}).OnKill({this, [this] { Log += 'k'; }});
    Frames(1);
    tween.Kill();
    Frames(2);
    EXPECT_NEAR(X(), 0.5f, 1e-4f);
    // Killing reports only the kill; completion is not reported as well.
    EXPECT_EQ(Log, "k");
    Tween::Move(Box, {9, 0, 0}, 1);
    // With true the tween jumps to its end before it goes, which puts the box at 9 without a
    // frame.
    Tween::KillAllOf(Box, true);
    EXPECT_EQ(X(), 9);
    Tween::Move(Box, {1, 0, 0}, 1);
    // Loops without end, so only the loss of its target can finish it below. The target belongs to
    // a tween inside the sequence, not to the sequence itself.
    Tween pulse = Tween::Sequence().Append(Tween::Scale(Box, 2, 0.1f)).AppendInterval(1).SetLoops(-1);
    Frames(2);
    EXPECT_TRUE(pulse.IsActive());
    Box.Object().Destroy();
    Frames(3);
    EXPECT_FALSE(pulse.IsActive());
}

}  // namespace
}  // namespace engine
