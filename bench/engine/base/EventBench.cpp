/*
 * Times raising an event with 0, 1 and 10 listeners. The vector has its final size before the
 * first Add, because listeners are passed by address and growing would move them.
 */
#include "engine/base/Event.h"

#include <benchmark/benchmark.h>

namespace engine {
namespace {

struct Listener : Lifetime {
    void OnHit(int damage) { Sum += damage; }
    int Sum = 0;
};

void RaiseEvent(benchmark::State& state) {
    Event<int> hit;
    std::vector<Listener> listeners(static_cast<std::size_t>(state.range(0)));
    for (Listener& listener : listeners) hit.Add({&listener, &Listener::OnHit});
    for (auto _ : state) hit(1);
    if (!listeners.empty()) benchmark::DoNotOptimize(listeners[0].Sum);
}
BENCHMARK(RaiseEvent)->Arg(0)->Arg(1)->Arg(10);

}  // namespace
}  // namespace engine
