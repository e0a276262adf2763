#include "engine/loop/Routine.h"

#include <gtest/gtest.h>

#include <functional>
#include <string>

#include "engine/base/Errors.h"
#include "engine/loop/FrameLoop.h"
#include "engine/loop/Waits.h"

namespace engine {
namespace {

struct Scope {
    std::string& Log;
    char Name;
    ~Scope() { Log += Name; }
};

struct Host : Lifetime {};

struct Steps : Lifetime {
    Routine Count(int steps) {
        Scope scope{Log, '~'};
        for (int i = 0; i < steps; ++i) {
            Log += static_cast<char>('0' + i);
            if (InStep) InStep(i);
            co_await NextFrame{};
        }
        Log += '!';
    }
    Routine Outer() {
        Scope scope{Log, 'o'};
        co_await Count(2);
        Log += 'n';
        co_await NextFrame{};
        Log += 'x';
    }
    std::string Log;
    std::function<void(int)> InStep;
};

struct RoutineTest : testing::Test {
    Host RoutineHost;
    Steps Code;
    void Frames(int count) {
        for (int i = 0; i < count; ++i) FrameLoop::Step(0.1f);
    }
    void TearDown() override { FrameLoop::Reset(); }
};

TEST_F(RoutineTest, RunsOneStepAtTheStartAndThenOnePerFrame) {
    Routine routine = Code.Count(2);
    EXPECT_EQ(Code.Log, "");
    routine.Start(RoutineHost);
    EXPECT_EQ(Code.Log, "0");
    Frames(1);
    EXPECT_EQ(Code.Log, "01");
    Frames(1);
    EXPECT_EQ(Code.Log, "01!~");
    EXPECT_FALSE(routine.IsRunning());
}

TEST_F(RoutineTest, StoppedFromInsideItsStepItRunsOnToTheNextWait) {
    Routine routine = Code.Count(5);
    Code.InStep = [&](int step) {
        if (step == 1) routine.Stop();
        Code.Log += '.';
    };
    routine.Start(RoutineHost);
    Frames(3);
    EXPECT_EQ(Code.Log, "0.1.~");
}

TEST_F(RoutineTest, ItsHostMayStartAnotherFromInsideItsFirstStep) {
    Routine first = Code.Count(3), second = Code.Count(1);
    Code.InStep = [&](int) {
        if (!first.IsRunning()) return;
        first.Stop();
        second.Start(RoutineHost);
    };
    first.Start(RoutineHost);
    EXPECT_EQ(Code.Log, "00~");
    Frames(2);
    EXPECT_EQ(Code.Log, "00~!~");
}

TEST_F(RoutineTest, TheOuterOneResumesInTheFrameTheInnerOneEnds) {
    Routine outer = Code.Outer();
    outer.Start(RoutineHost);
    Frames(2);
    EXPECT_EQ(Code.Log, "01!~n");
    Frames(1);
    EXPECT_EQ(Code.Log, "01!~nxo");
}

// The inner routine stops its outer one in its first step (0), or later (1): both are cleaned up, the inner one first.
TEST_F(RoutineTest, TheInnerOneMayStopTheOuterOne) {
    for (int at : {0, 1}) {
        Code.Log.clear();
        Routine outer = Code.Outer();
        Code.InStep = [&](int step) {
            if (step == at) outer.Stop();
        };
        outer.Start(RoutineHost);
        Frames(3);
        EXPECT_EQ(Code.Log, at == 0 ? "0~o" : "01~o");
    }
}

TEST_F(RoutineTest, StoppedFromOutsideItEndsAtOnceWithTheInnerOne) {
    Routine outer = Code.Outer();
    outer.Start(RoutineHost);
    outer.Stop();
    EXPECT_EQ(Code.Log, "0~o");
}

TEST_F(RoutineTest, EndsWithItsHostOrItsObject) {
    Routine first = Code.Count(3);
    first.Start(RoutineHost);
    RoutineHost.EndTasks();
    EXPECT_FALSE(first.IsRunning());
    Host other;
    Routine second = Code.Count(3);
    second.Start(other);
    Code.EndTasks();
    EXPECT_FALSE(second.IsRunning());
    EXPECT_EQ(Code.Log, "0~0~");
}

}  // namespace
}  // namespace engine
