/*
 * Runs tasks, cancellation and scene singletons on a hand-stepped frame loop. Time passes only
 * through Frames, in quarter seconds, so four frames make one second and the tests never wait. The
 * loop is global, hence the reset after each test.
 */
#include "game/common/TaskExtensions.h"

#include <gtest/gtest.h>

#include "engine/loop/FrameLoop.h"
#include "game/common/ConditionalCancellationTokenSource.h"
#include "game/common/Singletone.h"

namespace game {
namespace {

struct TaskExtensionsTest : testing::Test {
    ~TaskExtensionsTest() override { FrameLoop::Reset(); }
    static void Frames(int count) {
        for (int i = 0; i < count; ++i) FrameLoop::Step(0.25f);
    }
};

TEST_F(TaskExtensionsTest, ATaskEndsInTimeOrFails) {
    TaskSource<int> quick, slow, broken;
    auto inTime = TaskExtensions::TimeoutAfter(quick.GetTask(), TimeSpan::FromSeconds(1));
    auto late = TaskExtensions::TimeoutAfter(slow.GetTask(), TimeSpan::FromSeconds(1));
    auto failed = TaskExtensions::TimeoutAfter(broken.GetTask(), TimeSpan::FromSeconds(1));
    // All three limits are one second. Results arrive after 0.5 s, the first check comes at 0.75 s
    // and the last at 1.5 s.
    Frames(2);
    quick.TrySetResult(5);
    broken.TrySetError(std::make_exception_ptr(InvalidOperationError("It went wrong")));
    Frames(1);
    EXPECT_EQ(inTime.Result(), 5);
    EXPECT_THROW(failed.Result(), InvalidOperationError);
    EXPECT_TRUE(late.IsRunning());
    Frames(3);
    EXPECT_THROW(late.Result(), TimeoutError);
    // The timeout ends only the wrapping task; the source task goes on.
    EXPECT_TRUE(slow.GetTask().IsRunning());
}

TEST_F(TaskExtensionsTest, ASourceCancelsItselfOnItsCondition) {
    bool isOver = false;
    ConditionalCancellationTokenSource source([&] { return isOver; });
    Frames(1);
    EXPECT_FALSE(source.Token().IsCancelled());
    isOver = true;
    Frames(1);
    EXPECT_TRUE(source.Token().IsCancelled());
    // A condition that holds from the start cancels without any frame.
    EXPECT_TRUE(ConditionalCancellationTokenSource([] { return true; }).Token().IsCancelled());
}

struct OnlyOne : Singletone<OnlyOne> {};

TEST_F(TaskExtensionsTest, ASingletoneIsFoundOrMade) {
    auto* authored = SceneObject::Create("Authored")->Add<OnlyOne>();
    EXPECT_EQ(&OnlyOne::Instance(), authored);
    authored->Object().Destroy();
    // The frame lets the destruction finish; the next Instance call then makes an object named
    // after the type.
    Frames(1);
    EXPECT_EQ(OnlyOne::Instance().Object().Name(), "OnlyOne");
    EXPECT_EQ(&OnlyOne::Instance(), &OnlyOne::Instance());
}

}  // namespace
}  // namespace game
