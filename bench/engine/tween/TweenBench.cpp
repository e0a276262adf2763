#include <benchmark/benchmark.h>

#include "engine/loop/FrameLoop.h"
#include "engine/scene/SceneObject.h"
#include "engine/tween/Tween.h"

namespace engine {
namespace {

void RunTweens(benchmark::State& state) {
    for (int i = 0; i < 100; ++i)
        Tween::LocalMove(SceneObject::Create("x")->GetTransform(), {1, 2, 3}, 1).SetLoops(-1, true);
    FrameLoop::Step(1 / 60.0f);  // from now on time advances with each update
    for (auto _ : state) Tween::UpdateAll();
    FrameLoop::Reset();
}
BENCHMARK(RunTweens)->Unit(benchmark::kMicrosecond)->Name("tween/100 tweens");

}  // namespace
}  // namespace engine
