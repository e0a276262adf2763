#include "engine/loop/Task.h"

#include <gtest/gtest.h>

#include <memory>
#include <string>

#include "engine/base/Owned.h"
#include "engine/loop/Clock.h"
#include "engine/loop/FrameLoop.h"
#include "engine/loop/Waits.h"

namespace engine {
namespace {

constexpr float Frame = 0.1f;
void Frames(int count) {
    for (int i = 0; i < count; ++i) FrameLoop::Step(Frame);
}

struct Scope {
    std::string& Log;
    ~Scope() { Log += '~'; }
};

struct Worker : Lifetime {
    explicit Worker(std::string& log) : Log(log) {}
    Task<int> Work() {
        Scope scope{Log};
        Log += '1';
        co_await NextUpdate{};
        Log += '2';
        co_return 7;
    }
    Task<> Fail() {
        co_await NextUpdate{};
        throw InvalidOperationError("broken");
    }
    Task<> Sleep(float seconds, CancellationToken token = {}) {
        co_await Seconds(seconds, token);
        Log += 's';
    }
    Task<> AwaitWork(Worker* other) {
        try {
            int result = co_await other->Work();
            Log += std::to_string(result);
        } catch (const OperationCancelledError&) {
            Log += 'c';
        }
    }
    std::string& Log;
};

struct TaskTest : testing::Test {
    std::string Log;
    void TearDown() override { FrameLoop::Reset(); }
};

TEST_F(TaskTest, RunsAtOnceToItsFirstWaitAndResumesItsCallerAtTheEnd) {
    Worker worker(Log), waiter(Log);
    Task<> waiting = waiter.AwaitWork(&worker);
    EXPECT_EQ(Log, "1");
    Frames(1);
    EXPECT_EQ(Log, "12~7");
    EXPECT_EQ(waiting.GetState(), TaskState::Succeeded);
}

TEST_F(TaskTest, EndsWithItsOwnerAndCancelsItsCallerInTheNextUpdate) {
    auto worker = MakeOwned<Worker>(Log);
    Worker waiter(Log);
    waiter.AwaitWork(worker.get()).Forget();
    worker.reset();
    EXPECT_EQ(Log, "1~");
    Frames(1);
    EXPECT_EQ(Log, "1~c");
}

// A wait of 0.3 s in frames of 0.1 s: started between frames, it is over in the third.
TEST_F(TaskTest, SecondsFollowTheTimeScaleAndRealSecondsDoNot) {
    Worker worker(Log);
    Task<> sleeping = worker.Sleep(0.3f);
    Frames(2);
    EXPECT_TRUE(sleeping.IsRunning());
    Clock::SetTimeScale(0);
    Frames(5);
    EXPECT_TRUE(sleeping.IsRunning());
    Clock::SetTimeScale(1);
    Frames(1);
    EXPECT_FALSE(sleeping.IsRunning());
}

TEST_F(TaskTest, AHeldFrameTakesNoTime) {
    FrameLoop::Step(8, true);
    EXPECT_EQ(Clock::RealTime(), 0);
    EXPECT_EQ(Clock::PreciseRealTime(), 8);
}

TEST_F(TaskTest, ACancelledWaitEndsInTheNextPhaseNotInTheCall) {
    Worker worker(Log);
    CancellationSource stop;
    Task<> sleeping = worker.Sleep(100, CancellationSource::Linked({stop.Token()}).Token());
    stop.Cancel();
    EXPECT_TRUE(sleeping.IsRunning());
    Frames(1);
    EXPECT_EQ(sleeping.GetState(), TaskState::Cancelled);
    EXPECT_EQ(worker.Sleep(1, stop.Token()).GetState(), TaskState::Cancelled);
    EXPECT_EQ(Log, "");
}

TEST_F(TaskTest, AnErrorReachesEveryCaller) {
    Worker worker(Log);
    Task<> failing = worker.Fail();
    Frames(1);
    EXPECT_EQ(failing.GetState(), TaskState::Failed);
    EXPECT_THROW(failing.Result(), InvalidOperationError);
    EXPECT_THROW(failing.Result(), InvalidOperationError);
}

struct Guard : Lifetime {
    Task<> Watch(CancellationToken token) {
        while (const bool goesOn = !co_await Quiet(NextUpdate{token})) ++Rounds;
        EndTasks();
        co_await Quiet(NextUpdate{token});
        Rounds = -1;
    }
    Task<> Relay(Task<> watching) { WasCancelled = co_await Quiet(watching); }
    Task<> WaitForThePast() { co_await Seconds(-0.1f); }
    int Rounds = 0;
    bool WasCancelled = false;
};
TEST_F(TaskTest, QuietReturnsACancellationInsteadOfThrowing) {
    Guard guard, other;
    CancellationSource stop;
    Task<> watching = guard.Watch(stop.Token());
    other.Relay(watching).Forget();
    Frames(2);
    stop.Cancel();
    Frames(2);
    EXPECT_EQ(guard.Rounds, 2) << "ended from inside, it never gets past its next wait, cancelled or not";
    EXPECT_TRUE(other.WasCancelled);
    EXPECT_THROW(guard.WaitForThePast().Result(), ArgumentOutOfRangeError);
}

// The stage's own handler completes the task that the mission is waiting for, and there the mission drops the stage.
struct Stage : Lifetime {
    explicit Stage(std::string& log) : Log(log) {}
    void OnUnitDead() {
        Done.TrySetResult();
        Log += "handled";
    }
    std::string& Log;
    TaskSource<> Done;
};
struct Mission : Lifetime {
    Task<> Play() {
        co_await Current->Done.GetTask();
        Current.reset();
    }
    Owned<Stage> Current;
};
TEST_F(TaskTest, AnObjectMayBeReleasedInItsOwnHandler) {
    Mission mission;
    mission.Current = MakeOwned<Stage>(Log);
    Task<> playing = mission.Play();
    mission.Current->OnUnitDead();
    EXPECT_EQ(Log, "handled");
    EXPECT_EQ(mission.Current, nullptr);
    Frames(1);
}

TEST_F(TaskTest, TheFirstOfSeveralWinsAndTheOthersRunOn) {
    Worker worker(Log);
    Task<int> first = WhenAny({worker.Sleep(0.3f), worker.Sleep(0.1f)});
    Task<> all = WhenAll({worker.Sleep(0.2f), worker.Sleep(0.4f)});
    Frames(1);
    EXPECT_EQ(first.Result(), 1);
    Frames(2);
    EXPECT_EQ(Log, "sss");
    EXPECT_TRUE(all.IsRunning());
    Frames(1);
    EXPECT_EQ(all.GetState(), TaskState::Succeeded);
}

struct Hooked : Lifetime {
    Task<> Walk() {
        for (;;) {
            co_await AfterPhysicsStep{};
            Log += 'p';
            co_await NextUpdate{};
            Log += 'u';
            co_await BeforeLateUpdate{};
            Log += 'b';
            co_await AfterLateUpdate{};
            Log += 'a';
            co_await EndOfFrame{};
            Log += 'e';
        }
    }
    std::string Log;
};
TEST_F(TaskTest, PhasesComeInOrderWithinOneFrame) {
    Hooked hooked;
    hooked.Walk().Forget();
    Frames(2);
    EXPECT_EQ(hooked.Log, "pubaepubae");
}

}  // namespace
}  // namespace engine
