#pragma once
#include <utility>

#include "engine/base/Subscription.h"
#include "engine/container/ServiceKey.h"
#include "game/common/SignalHandler.h"

namespace game {
using namespace engine;

/// Where the game's signals are received, each by its type. A handler that is subscribed already stays subscribed once.
class ISignalObservable {
public:
    virtual ~ISignalObservable() = default;
    template <class Signal> void Subscribe(SignalHandler<Signal> handler) {
        SubscribeTo(KeyOf<Signal>(), std::move(handler));
    }
    template <class Signal> void Unsubscribe(const SignalHandler<Signal>& handler) {
        UnsubscribeFrom(KeyOf<Signal>(), handler);
    }
    /// As Subscribe, but it ends with what is returned.
    template <class Signal> Subscription Listen(SignalHandler<Signal> handler) {
        return ListenTo(KeyOf<Signal>(), std::move(handler));
    }

protected:
    virtual void SubscribeTo(ServiceKey signal, AnySignalHandler handler) = 0;
    virtual void UnsubscribeFrom(ServiceKey signal, const AnySignalHandler& handler) = 0;
    virtual Subscription ListenTo(ServiceKey signal, AnySignalHandler handler) = 0;
};

}  // namespace game
