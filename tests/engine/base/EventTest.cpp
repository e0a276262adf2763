#include "engine/base/Event.h"

#include <gtest/gtest.h>

#include <functional>
#include <memory>
#include <string>
#include <vector>

#include "engine/base/Errors.h"
#include "engine/base/ReactiveProperty.h"

namespace engine {
namespace {

struct Listener : Lifetime {
    explicit Listener(std::string& log, char name) : Log(log), Name(name) {}
    void Hear(int value) {
        Log += Name;
        if (Then) Then(value);
    }
    std::string& Log;
    char Name;
    std::function<void(int)> Then;
};

struct EventTest : testing::Test {
    std::string Log;
    Listener A{Log, 'a'}, B{Log, 'b'}, C{Log, 'c'};
    Event<int> Raised;
    void SetUp() override {
        for (Listener* listener : {&A, &B, &C}) Raised.Add({listener, &Listener::Hear});
    }
};

// a removes b: a, then c
TEST_F(EventTest, AHandlerRemovedDuringTheCallIsNotCalled) {
    A.Then = [this](int) { Raised.Remove({&B, &Listener::Hear}); };
    Raised(1);
    EXPECT_EQ(Log, "ac");
}

// a removes b and adds it again: b keeps its place, and is called once
TEST_F(EventTest, AHandlerRemovedAndAddedAgainKeepsItsPlace) {
    A.Then = [this](int) {
        Raised.Remove({&B, &Listener::Hear});
        Raised.Add({&B, &Listener::Hear});
    };
    Raised(1);
    EXPECT_EQ(Log, "abc");
}

TEST_F(EventTest, DeletedObjectsAreNotCalledAndTheEventMayDie) {
    auto raised = std::make_unique<Event<int>>();
    for (Listener* listener : {&A, &B, &C}) raised->Add({listener, &Listener::Hear});
    B.EndLife();
    A.Then = [&](int) { raised.reset(); };
    (*raised)(1);
    EXPECT_EQ(Log, "ac");
}

TEST_F(EventTest, AClosureMayEndItsOwnSubscription) {
    Subscription subscription;
    int calls = 0;
    subscription = Raised.Subscribe({&A, [&](int) {
                                         subscription.End();
                                         ++calls;
                                     }});
    Raised(1);
    Raised(2);
    EXPECT_EQ(calls, 1);
}

struct INamed {
    virtual ~INamed() = default;
    virtual void Say(int) = 0;
};
struct Named : Lifetime, INamed {
    void Say(int) override { ++Said; }
    int Said = 0;
};
struct Derived : Named {};

TEST(DelegateTest, ABasesHandlerIsFoundByTheDerivedClass) {
    Derived object;
    Event<int> raised;
    raised.Add({static_cast<Named*>(&object), &Named::Say});
    raised.Remove({&object, &Named::Say});
    raised(1);
    EXPECT_EQ(object.Said, 0);
}

// The deleted object's handler is still in the list when another object takes its place in memory.
TEST(DelegateTest, DiffersFromADeletedObjectsAtTheSameAddress) {
    alignas(Derived) std::byte place[sizeof(Derived)];
    Event<int> raised;
    auto* dead = new (place) Derived;
    raised.Add({dead, &Named::Say});
    dead->~Derived();
    auto* alive = new (place) Derived;
    raised.Add({alive, &Named::Say});
    raised.Remove({alive, &Named::Say});
    raised(1);
    EXPECT_EQ(alive->Said, 0);
    alive->~Derived();
}

TEST(RefTest, IsEmptyOnceTheObjectIsGoneEvenThroughAnInterface) {
    auto object = std::make_unique<Derived>();
    Ref<INamed> named = object.get();
    Ref<Named> exact = object.get();
    Ref<INamed> converted = exact;
    EXPECT_TRUE(named == converted);
    auto hash = named.Hash();
    object.reset();
    EXPECT_EQ(named, nullptr);
    EXPECT_EQ(named.Hash(), hash);
    EXPECT_THROW(converted->Say(1), InvalidOperationError);
}

TEST(ReactivePropertyTest, ReportsThePresentValueThenOnlyChanges) {
    struct Heard : Lifetime {
        std::vector<int> Values;
    } heard;
    ReactiveProperty<int> health{5};
    Subscription subscription = health.Subscribe({&heard, [&](const int& value) { heard.Values.push_back(value); }});
    health.SetValue(5);
    health.SetValue(4);
    health.SetAndNotify(4);
    EXPECT_EQ(heard.Values, (std::vector<int>{5, 4, 4}));
}

TEST(ReactivePropertyTest, AValueSetByAHandlerIsReportedLast) {
    struct Heard : Lifetime {
        std::vector<int> Values;
    } first, second;
    ReactiveProperty<int> health{5};
    const auto onHealth = [&](const int& value) {
        first.Values.push_back(value);
        if (value < 0) health.SetValue(0);
    };
    Subscription raises = health.SubscribeToChanges({&first, onHealth});
    Subscription hears =
        health.SubscribeToChanges({&second, [&](const int& value) { second.Values.push_back(value); }});
    health.SetValue(-3);
    EXPECT_EQ(first.Values, (std::vector<int>{-3, 0}));
    EXPECT_EQ(second.Values, (std::vector<int>{0}));
}

}  // namespace
}  // namespace engine
