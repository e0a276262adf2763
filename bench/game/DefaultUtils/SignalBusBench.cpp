/*
 * Times firing a signal on a bus that knows 53 signal types, and updating a state machine in which
 * no transition is ever taken. Both setups are complete before the timed loops, which show the
 * cost of finding the listeners and of checking conditions.
 */
#include <benchmark/benchmark.h>

#include "game/DefaultUtils/SignalBus.h"
#include "game/Utility/StateMachine/StateMachine.h"
#include "game/Utility/StateMachine/Transition.h"

namespace game {
namespace {

// The number only serves to make many distinct types from one template.
template <int> struct Signal { int Strength = 1; };
struct Listener : Lifetime {
    void OnSignal(const Signal<7>& signal) { Sum += signal.Strength; }
    int Sum = 0;
};

// The sequence argument carries no data; it lets the compiler deduce the numbers for the tuple.
template <int... I> void FireSignal(benchmark::State& state, std::integer_sequence<int, I...>) {
    std::tuple<MessageInfo<Signal<I>>...> infos;
    // The bus gets pointers into infos, which is declared first and so outlives it.
    SignalBusBase bus({&std::get<I>(infos)...}, nullptr);
    std::vector<Listener> listeners(static_cast<std::size_t>(state.range(0)));
    for (Listener& listener : listeners) bus.Subscribe<Signal<7>>({&listener, &Listener::OnSignal});
    for (auto _ : state) bus.Fire(Signal<7>{});
    // Reads the first listener, so the benchmark needs an argument of at least 1.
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
        // Ten transitions apply from any state and ten only from standing, the current state.
        i % 2 == 0 ? machine.AddAnyTransition(transition) : machine.AddTransition(&standing, transition);
    }
    machine.SetState(&standing);
    for (auto _ : state) {
        // Keeps the compiler from concluding that moves is always false and leaving out the
        // conditions.
        benchmark::DoNotOptimize(moves);
        machine.OnUpdate(0.016f);
    }
}
BENCHMARK(UpdateStateMachineWith20Transitions);

}  // namespace
}  // namespace game
