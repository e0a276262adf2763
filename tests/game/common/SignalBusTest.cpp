/*
 * Exercises a signal bus that passes each fired signal to the handlers subscribed for its type.
 * The fixture gives the bus one channel per signal type, and its listener sums strengths and
 * counts calls, so a missing or doubled delivery changes a number. The last test resolves buses
 * from nested containers instead.
 */
#include "game/common/SignalBus.h"

#include <gtest/gtest.h>

#include "engine/base/Errors.h"
#include "engine/container/ContainerBuilder.h"

namespace game {
namespace {

struct RainSignal {
    int Strength = 0;
};
struct SnowSignal {};

struct Listener : Lifetime {
    void OnRain(const RainSignal& signal) { Sum += signal.Strength; }
    void OnAnything() { ++Calls; }
    int Sum = 0, Calls = 0;
};

struct SignalBusTest : testing::Test {
    MessageInfo<RainSignal> Rain;
    MessageInfo<SnowSignal> Snow;
    // Members are destroyed in reverse order, so the bus goes before the two channels whose
    // addresses it holds.
    SignalBusBase Bus{{&Rain, &Snow}, nullptr};
    Listener Someone;
};

TEST_F(SignalBusTest, CallsEachHandlerOnceForEachSignal) {
    Bus.Subscribe<RainSignal>({&Someone, &Listener::OnRain});
    // The same object and method again adds nothing: the sum below is 5, not 10.
    Bus.Subscribe<RainSignal>({&Someone, &Listener::OnRain});
    Bus.Subscribe<RainSignal>({&Someone, &Listener::OnAnything});
    Bus.Subscribe<SnowSignal>({&Someone, &Listener::OnAnything});
    Bus.Fire(RainSignal{5});
    Bus.Fire(SnowSignal{});
    EXPECT_EQ(Someone.Sum, 5);
    EXPECT_EQ(Someone.Calls, 2);
    Bus.Unsubscribe<RainSignal>({&Someone, &Listener::OnRain});
    // Removing a handler that is already gone has no effect.
    Bus.Unsubscribe<RainSignal>({&Someone, &Listener::OnRain});
    Bus.Fire(RainSignal{5});
    EXPECT_EQ(Someone.Sum, 5);
    EXPECT_EQ(Someone.Calls, 3);
    Bus.Dispose();
    // After Dispose, firing neither throws nor reaches a handler.
    Bus.Fire(RainSignal{5});
    EXPECT_EQ(Someone.Calls, 3);
}

TEST_F(SignalBusTest, TellsWhatIsWrong) {
    SignalBusBase empty({}, nullptr);
    try {
        empty.Fire(RainSignal{});
        ADD_FAILURE();
    } catch (const InvalidOperationError& error) {
        EXPECT_STREQ(error.what(), "Signal is not found for type: RainSignal");
    }
    // Unlike Fire, Unsubscribe accepts a type without a channel.
    empty.Unsubscribe<RainSignal>({&Someone, &Listener::OnRain});
    EXPECT_THROW(Bus.Subscribe<RainSignal>({}), ArgumentNullError);
    EXPECT_THROW(SignalBusBase({&Rain, &Rain}, nullptr), ArgumentError);
}

TEST_F(SignalBusTest, ScopesShareTheChannelsOfTheirParents) {
    ContainerBuilder outer;
    outer.Register<MessageInfo<RainSignal>>().AsInterfaces();
    outer.Register<SignalBus>().AsSelf().PerScope();
    auto root = outer.Build();
    // The inner container registers nothing itself; PerScope still gives it a bus of its own from
    // the outer registration.
    auto scope = ContainerBuilder().Build(root.get());
    auto *outerBus = root->Resolve<SignalBus>(), *innerBus = scope->Resolve<SignalBus>();
    ASSERT_NE(outerBus, innerBus);
    outerBus->Subscribe<RainSignal>({&Someone, &Listener::OnRain});
    innerBus->Subscribe<RainSignal>({&Someone, &Listener::OnAnything});
    // Signals cross in both directions: the outer handler gets 2 + 3 = 5, the inner one two calls.
    innerBus->Fire(RainSignal{2});
    outerBus->Fire(RainSignal{3});
    EXPECT_EQ(Someone.Sum, 5);
    EXPECT_EQ(Someone.Calls, 2);
    // Ending the scope drops the subscriptions made through its bus, so the count stays at 2.
    scope.reset();
    outerBus->Fire(RainSignal{});
    EXPECT_EQ(Someone.Calls, 2);
}

}  // namespace
}  // namespace game
