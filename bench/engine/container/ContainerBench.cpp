/*
 * Times building a dependency container with 450 services and resolving one service from a small
 * container. The services are generated from a template, and each above 0 needs two with lower
 * numbers, so building has a deep graph to connect.
 */
#include <benchmark/benchmark.h>

#include <utility>

#include "engine/container/ContainerBuilder.h"
#include "engine/loop/FrameLoop.h"

namespace engine {
namespace {

template <int Number> struct IService {
    virtual ~IService() = default;
    virtual int Value() const = 0;
};
// The values add up along the graph: Service<1> gets 1 + 1 = 2, Service<2> gets 2 + 2 = 4. This
// needs the two others to be initialized first.
template <int Number> class Service final : public Implements<IService<Number>, IInitializable> {
public:
    explicit Service(IService<Number - 1>* first, IService<Number / 2>* second) : _first(first), _second(second) {}
    int Value() const override { return _value; }
    void Initialize() override { _value = _first->Value() + _second->Value(); }

private:
    IService<Number - 1>* _first;
    IService<Number / 2>* _second;
    int _value = 0;
};
// Ends the recursion: it depends on nothing and has its value from the start.
template <> class Service<0> final : public Implements<IService<0>> {
public:
    int Value() const override { return 1; }
};

constexpr int Many = 450;

void RegisterMakeAndFreeServices(benchmark::State& state) {
    for (auto _ : state) {
        ContainerBuilder builder;
        [&]<int... I>(std::integer_sequence<int, I...>) {
            using Register = void (*)(ContainerBuilder&);
            // Expands to an array with one small function per number, which the loop then calls in
            // turn.
            for (Register one : {Register([](ContainerBuilder& to) { to.Register<Service<I>>().AsInterfaces(); })...}) {
                one(builder);
            }
        }(std::make_integer_sequence<int, Many>());
        builder.Build();
        // The frame step is part of the measured time.
        FrameLoop::Step(0);
    }
    FrameLoop::Reset();
}
BENCHMARK(RegisterMakeAndFreeServices)->Unit(benchmark::kMillisecond);

void ResolveService(benchmark::State& state) {
    ContainerBuilder builder;
    builder.Register<Service<0>>().AsInterfaces();
    auto game = builder.Build();
    for (auto _ : state) benchmark::DoNotOptimize(game->Resolve<IService<0>>());
}
BENCHMARK(ResolveService);

}  // namespace
}  // namespace engine
