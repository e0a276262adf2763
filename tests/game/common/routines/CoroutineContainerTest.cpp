/*
 * Plays short routines in a coroutine container and checks, through the text they log, which of
 * them ran, in what order, and whether the container then reported completion or a stop. A User
 * listens to both events of the container it is given and writes to its own log. The fixture
 * advances the frame loop by hand and takes the log away after a number of frames, so the expected
 * texts follow from frame counts and not from real time.
 */
#include "game/common/routines/CoroutineContainer.h"

#include <gtest/gtest.h>

#include <optional>

#include "engine/base/Errors.h"
#include "engine/loop/FrameLoop.h"
#include "engine/loop/Waits.h"
#include "engine/scene/SceneObject.h"
#include "game/common/routines/CoroutineRunnerRoot.h"

namespace game {
namespace {

struct User : Lifetime {
    explicit User(ICoroutineContainer* container) : Container(container) {
        container->OnComplete().Add({this, &User::OnComplete});
        container->OnStop().Add({this, [this] { Log += "stopped "; }});
    }
    Routine Say(std::string word, int frames) {
        // With 0 frames the loop is skipped, so the word is logged as soon as the routine is run.
        for (int i = 0; i < frames; ++i) co_await NextFrame{};
        Log += word + " ";
    }
    Routine Fail() {
        co_await NextFrame{};
        throw Error("It went wrong");
    }
    Routine StopItself() {
        // Stopping prevents the next resumption, not the rest of the current run. The body goes on
        // to its co_await, so "on " is logged and "too far " is not.
        Container->Stop();
        Log += "on ";
        co_await NextFrame{};
        Log += "too far ";
    }
    void OnComplete() {
        Log += Container->IsPlaying() ? "playing? " : "complete ";
        // Next is emptied before the start. Otherwise the completion of that second routine would
        // start it once more, and so on without end.
        if (auto next = std::exchange(Next, std::nullopt)) Container->Start(*next);
    }
    ICoroutineContainer* Container;
    std::optional<Routine> Next;
    std::string Log;
};

struct CoroutineContainerTest : testing::Test {
    ~CoroutineContainerTest() override { FrameLoop::Reset(); }
    std::string After(int frames) {
        for (int i = 0; i < frames; ++i) FrameLoop::Step(0.1f);
        return std::exchange(Someone.Log, {});
    }
    CoroutineRunnerRoot& Host = CoroutineRunnerRoot::Instance();
    ICoroutineContainer* Container = Host.GetContainer();
    User Someone{Container};
};

TEST_F(CoroutineContainerTest, PlaysItsQueueInOrder) {
    Container->Add(Someone.Say("one", 2));
    Container->Add(Someone.Say("two", 0));
    EXPECT_TRUE(Container->TryStart());
    Container->Add(Someone.Say("three", 1));
    EXPECT_FALSE(Container->TryStart());
    // "one" takes both frames, and "two" needs none, so it follows within the second. "three" was
    // added during play and waits for a third frame.
    EXPECT_EQ(After(2), "one two ");
    EXPECT_TRUE(Container->IsPlaying());
    EXPECT_EQ(After(1), "three complete ");
    EXPECT_FALSE(Container->IsPlaying());
}

TEST_F(CoroutineContainerTest, ANewStartCutsOffTheOldOne) {
    Container->Stop();
    Container->Start(Someone.Say("old", 1));
    Container->Start(Someone.Say("new", 0));
    // Stopping the idle container logged nothing: the single "stopped " belongs to the old
    // routine.
    EXPECT_EQ(After(2), "stopped new complete ");
}

TEST_F(CoroutineContainerTest, AHandlerMayStartTheNext) {
    Someone.Next = Someone.Say("next", 1);
    Container->Start(Someone.Say("first", 1));
    EXPECT_EQ(After(1), "first complete ");
    EXPECT_TRUE(Container->IsPlaying());
    EXPECT_EQ(After(1), "next complete ");
}

TEST_F(CoroutineContainerTest, ARoutineMayStopItsOwnContainer) {
    Container->Start(Someone.StopItself());
    EXPECT_EQ(After(2), "stopped on ");
    Container->Start(Someone.Say("again", 0));
    EXPECT_EQ(After(0), "again complete ");
}

TEST_F(CoroutineContainerTest, IsReadyAgainAfterAFailureOrTheEndOfAnOwner) {
    Container->Start(Someone.Fail());
    // An exception in a routine reaches the listeners as a stop, not as a completion.
    EXPECT_EQ(After(1), "stopped ");
    {
        User other(Container);
        Container->Start(other.Say("never", 5));
    }
    // The routine belonged to a User that is gone by now. Resuming it would write into a destroyed
    // log, so the container has to give it up long before its five frames are over.
    EXPECT_EQ(After(2), "stopped ");
    EXPECT_FALSE(Container->IsPlaying());
}

TEST_F(CoroutineContainerTest, PlaysNothingWhileTheHostIsOff) {
    Host.Object().SetActive(false);
    Container->Start(Someone.Say("now", 0));
    Host.Object().SetActive(true);
    // Switching the host on again doesn't start what was queued meanwhile; that takes a TryStart.
    EXPECT_EQ(After(1), "");
    EXPECT_TRUE(Container->TryStart());
    EXPECT_EQ(After(0), "now complete ");
}

TEST_F(CoroutineContainerTest, IsHandedToOneUserAtATime) {
    Container->Start(Someone.Say("never", 1));
    Container->Recycle();
    // The second call must change nothing. If the container were put back twice, both requests
    // below would get the same one.
    Container->Recycle();
    EXPECT_EQ(After(2), "stopped ");
    ICoroutineContainer* next = Host.GetContainer();
    EXPECT_EQ(next, Container);
    EXPECT_NE(Host.GetContainer(), next);
}

}  // namespace
}  // namespace game
