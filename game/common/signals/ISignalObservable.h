#pragma once
#include <utility>

#include "engine/base/Subscription.h"
#include "engine/container/ServiceKey.h"
#include "game/common/SignalHandler.h"

namespace game {
using namespace engine;

/// For receiving the game's signals by type. Subscribing the same handler again has no effect.
class ISignalObservable {
public:
    virtual ~ISignalObservable() = default;
    template <class Signal> void Subscribe(SignalHandler<Signal> handler) {
        SubscribeTo(KeyOf<Signal>(), std::move(handler));
    }
    template <class Signal> void Unsubscribe(const SignalHandler<Signal>& handler) {
        UnsubscribeFrom(KeyOf<Signal>(), handler);
    }
    /// Like Subscribe, but lasts only as long as the returned subscription.
    template <class Signal> Subscription Listen(SignalHandler<Signal> handler) {
        return ListenTo(KeyOf<Signal>(), std::move(handler));
    }

protected:
    virtual void SubscribeTo(ServiceKey signal, AnySignalHandler handler) = 0;
    virtual void UnsubscribeFrom(ServiceKey signal, const AnySignalHandler& handler) = 0;
    virtual Subscription ListenTo(ServiceKey signal, AnySignalHandler handler) = 0;
};

}  // namespace game
