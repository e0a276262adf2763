// What the loop still owes. Each line goes when its real body comes.
#include "engine/base/Errors.h"
#include "engine/base/Owned.h"
#include "engine/loop/Clock.h"
#include "engine/loop/FrameLoop.h"
#include "engine/loop/Routine.h"
#include "engine/loop/Task.h"
#include "engine/loop/Waits.h"

namespace engine {

void FreeLater(void* object, void (*free)(void*)) { free(object); }

void Wait::Park(std::coroutine_handle<>) const { Unwritten("Wait::Park"); }
void QuietWait::await_suspend(std::coroutine_handle<>) const { Unwritten("QuietWait"); }
bool QuietWait::await_resume() const { Unwritten("QuietWait"); }
Task<int> WhenAny(std::vector<Task<>>) { Unwritten("WhenAny"); }
Task<> WhenAll(std::vector<Task<>>) { Unwritten("WhenAll"); }
bool Routine::IsRunning() const { Unwritten("Routine::IsRunning"); }
void Routine::Stop() { Unwritten("Routine::Stop"); }
bool RoutineWait::await_ready() { Unwritten("RoutineWait"); }
void RoutineWait::await_suspend(std::coroutine_handle<>) { Unwritten("RoutineWait"); }
void RoutineWait::await_resume() { Unwritten("RoutineWait"); }
RoutineWait operator co_await(const Routine&) { return {}; }

namespace {
float s_time = 0, s_delta = 0, s_realTime = 0, s_realDelta = 0, s_scale = 1;
std::int64_t s_frame = 0;
}  // namespace

float Clock::Time() { return s_time; }
float Clock::Delta() { return s_delta; }
float Clock::RealTime() { return s_realTime; }
float Clock::RealDelta() { return s_realDelta; }
std::int64_t Clock::Frame() { return s_frame; }
float Clock::TimeScale() { return s_scale; }
void Clock::SetTimeScale(float scale) { s_scale = scale; }

void FrameLoop::Step(float seconds) {
    ++s_frame;
    s_realDelta = seconds;
    s_realTime += seconds;
    s_delta = seconds * s_scale;
    s_time += s_delta;
}
void FrameLoop::Reset() {
    s_time = s_delta = s_realTime = s_realDelta = 0;
    s_scale = 1;
    s_frame = 0;
}

}  // namespace engine
