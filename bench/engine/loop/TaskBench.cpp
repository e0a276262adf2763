/*
 * Times the coroutines of the frame loop: tasks and routines that resume each frame, routines that
 * sleep, and tasks that finish without waiting. Frames starts 1,000 coroutines on one worker and
 * times the steps of the loop; the last two benchmarks need no frames and time starting and
 * finishing instead.
 */
#include "engine/loop/Task.h"

#include <benchmark/benchmark.h>

#include "engine/loop/FrameLoop.h"
#include "engine/loop/Routine.h"
#include "engine/loop/Waits.h"

namespace engine {
namespace {

constexpr int Many = 1000;

struct Worker : Lifetime {
    Task<> Tick() {
        for (;; ++Steps) co_await NextUpdate{};
    }
    Routine Step() {
        for (;; ++Steps) co_await NextFrame{};
    }
    // About 30 years, so it stays asleep for the whole benchmark.
    Routine Sleep() { co_await Seconds{1e9f}; }
    Task<> Finished() { co_return; }
    Task<> AwaitFinished(int times) {
        for (int i = 0; i < times; ++i) co_await Finished();
    }
    int Steps = 0;
};

template <class Start> void Frames(benchmark::State& state, Start start) {
    Worker worker;
    for (int i = 0; i < Many; ++i) start(worker);
    for (auto _ : state) FrameLoop::Step(0.001f);
    // Counts one item per coroutine and step, so the time per item is that of a single coroutine.
    state.SetItemsProcessed(state.iterations() * Many);
    // Tick and Step never return by themselves, so the worker's life ends and the loop is reset
    // before the worker leaves the scope.
    worker.EndLife();
    FrameLoop::Reset();
}
void ResumeTask(benchmark::State& state) {
    Frames(state, [](Worker& worker) { worker.Tick().Forget(); });
}
void StepRoutine(benchmark::State& state) {
    Frames(state, [](Worker& worker) { worker.Step().Start(worker); });
}
void SleepingRoutine(benchmark::State& state) {
    Frames(state, [](Worker& worker) { worker.Sleep().Start(worker); });
}
void AwaitTaskThatNeverWaits(benchmark::State& state) {
    Worker worker;
    for (auto _ : state) worker.AwaitFinished(Many).Forget();
    state.SetItemsProcessed(state.iterations() * Many);
}
void StartAndStopRoutine(benchmark::State& state) {
    Worker worker;
    for (auto _ : state) {
        // Step, start and stop are all inside the timing, and so is the end of the routine object.
        Routine routine = worker.Step();
        routine.Start(worker);
        routine.Stop();
    }
}
// In the first four, the time per item matters.
BENCHMARK(ResumeTask);
BENCHMARK(StepRoutine);
BENCHMARK(SleepingRoutine);
BENCHMARK(AwaitTaskThatNeverWaits);
BENCHMARK(StartAndStopRoutine);

}  // namespace
}  // namespace engine
