/*
 * Measures the time and the heap allocations of firing a signal and of updating a state machine.
 * The program's operator new is replaced by one that counts, and each benchmark compares the count
 * before and after its loop. The setup is therefore left out, and the counter is the total over
 * all iterations, not the number per call.
 */
#include <benchmark/benchmark.h>

#include <cstdlib>
#include <new>

#include "game/common/SignalBus.h"
#include "game/common/StateMachine.h"
#include "game/common/Transition.h"

// For the whole program, so a benchmark can report how many allocations it needs.
static std::size_t s_allocations = 0;
// The standard array form calls this one, so arrays count too, while over-aligned allocations use
// a separate form and don't. The memory comes from malloc, so the matching deletes must use free.
void* operator new(std::size_t size) {
    ++s_allocations;
    if (void* memory = std::malloc(size)) return memory;
    throw std::bad_alloc();
}
void operator delete(void* memory) noexcept { std::free(memory); }
void operator delete(void* memory, std::size_t /*size*/) noexcept { std::free(memory); }

namespace game {
namespace {

// Each number makes a separate type, so one definition supplies all the message types.
template <int> struct Signal {
    int Strength = 1;
};
struct Listener : Lifetime {
    void OnSignal(const Signal<7>& signal) { Sum += signal.Strength; }
    int Sum = 0;
};

template <int... I> void FireSignal(benchmark::State& state, std::integer_sequence<int, I...>) {
    // The bus is given pointers to these, so they are declared first and outlive it.
    std::tuple<MessageInfo<Signal<I>>...> infos;
    SignalBusBase bus({&std::get<I>(infos)...}, nullptr);
    // Sized once before anyone subscribes, because the bus is given the listeners' addresses and a
    // growing vector would move them.
    std::vector<Listener> listeners(static_cast<std::size_t>(state.range(0)));
    for (Listener& listener : listeners) bus.Subscribe<Signal<7>>({&listener, &Listener::OnSignal});
    const std::size_t before = s_allocations;
    for (auto _ : state) bus.Fire(Signal<7>{});
    state.counters["allocations"] = static_cast<double>(s_allocations - before);
    benchmark::DoNotOptimize(listeners[0].Sum);
}
void FireOneOf53Signals(benchmark::State& state) { FireSignal(state, std::make_integer_sequence<int, 53>()); }
BENCHMARK(FireOneOf53Signals)->Arg(1)->Arg(10);

struct Standing : IBaseState {
    void Enter() override {}
    void Exit() override {}
    void OnUpdate(float) override {}
    void OnFixedUpdate(float) override {}
};
void UpdateStateMachineWith20Transitions(benchmark::State& state) {
    Standing standing, other;
    StateMachine machine;
    bool moves = false;
    for (int i = 0; i < 20; ++i) {
        auto transition = std::make_shared<Transition>(&other, [&moves] { return moves; });
        // Ten transitions apply from any state and ten from the standing one. As standing is the
        // current state, both groups matter, and since moves stays false, the machine never leaves
        // it.
        i % 2 == 0 ? machine.AddAnyTransition(transition) : machine.AddTransition(&standing, transition);
    }
    machine.SetState(&standing);
    const std::size_t before = s_allocations;
    for (auto _ : state) {
        // Makes the compiler assume that moves may have changed, so it can't work out the
        // conditions in advance.
        benchmark::DoNotOptimize(moves);
        machine.OnUpdate(0.016f);
    }
    state.counters["allocations"] = static_cast<double>(s_allocations - before);
}
BENCHMARK(UpdateStateMachineWith20Transitions);

}  // namespace
}  // namespace game
