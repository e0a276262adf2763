#pragma once
#include "engine/base/Owned.h"
#include "engine/base/ReactiveProperty.h"

namespace engine {

/// Passes on both present values at once, then again whenever one of them changes.
template <class A, class B>
[[nodiscard]] Subscription SubscribeToBoth(IReadOnlyReactiveProperty<A>& first, IReadOnlyReactiveProperty<B>& second,
                                           std::type_identity_t<Delegate<void(const A&, const B&)>> handler) {
    struct Latest : Lifetime {
        void OnFirst(const A& value) {
            First = value;
            Tell();
        }
        void OnSecond(const B& value) {
            Second = value;
            Tell();
        }
        void Tell() const {
            A a = First;
            B b = Second;
            Handler(a, b);
        }
        A First{};
        B Second{};
        Delegate<void(const A&, const B&)> Handler;
        Subscriptions Sources;
    };
    auto latest = MakeOwned<Latest>();
    latest->First = first.Value();
    latest->Second = second.Value();
    latest->Handler = std::move(handler);
    latest->Sources.Add(first.SubscribeToChanges({latest.get(), &Latest::OnFirst}));
    latest->Sources.Add(second.SubscribeToChanges({latest.get(), &Latest::OnSecond}));
    const Latest& told = *latest;
    Subscription subscription([latest = std::move(latest)]() mutable { latest.reset(); });
    told.Tell();
    return subscription;
}

}  // namespace engine
