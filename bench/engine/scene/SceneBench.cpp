/*
 * Times the life of scene objects: making them, updating their components and removing them in
 * bulk. FrameLoop drives the updates and clears the scene between measurements, so that objects of
 * one benchmark don't slow down the next.
 */
#include <benchmark/benchmark.h>

#include "engine/loop/FrameLoop.h"
#include "engine/scene/SceneObject.h"

namespace engine {
namespace {

struct Plain : Component {};
struct Updated : Component {
    int Count = 0;

protected:
    void OnUpdate() override { ++Count; }
};

void MakeAndDestroyObjects(benchmark::State& state) {
    for (auto _ : state) {
        for (int i = 0; i < 10'000; ++i) {
            // Made inactive, so that the components are added first and the object is switched on
            // once with all three.
            SceneObject* object = SceneObject::Create("object", nullptr, false);
            object->Add<Plain>();
            object->Add<Plain>();
            object->Add<Updated>();
            object->SetActive(true);
        }
        // Without this clearing the scene would grow by 10,000 objects per round; its cost isn't
        // counted.
        state.PauseTiming();
        FrameLoop::Reset();
        state.ResumeTiming();
    }
}
BENCHMARK(MakeAndDestroyObjects)->Unit(benchmark::kMillisecond)->Name("scene/make 10,000 objects with 3 components");

void UpdateComponents(benchmark::State& state) {
    for (int i = 0; i < 10'000; ++i) SceneObject::Create("object")->Add<Updated>();
    for (auto _ : state) FrameLoop::Step(0.001f);
    FrameLoop::Reset();
}
BENCHMARK(UpdateComponents)->Unit(benchmark::kMicrosecond)->Name("scene/update 10,000 components");

void DestroyRoots(benchmark::State& state) {
    for (auto _ : state) {
        state.PauseTiming();
        // Making the objects and calling Destroy isn't timed; the measured part is the frame step
        // that follows.
        for (int i = 0; i < 10'000; ++i) SceneObject::Create("object")->Destroy();
        state.ResumeTiming();
        FrameLoop::Step(0.001f);
    }
    FrameLoop::Reset();
}
BENCHMARK(DestroyRoots)->Unit(benchmark::kMillisecond)->Name("scene/destroy 10,000 roots");

}  // namespace
}  // namespace engine
