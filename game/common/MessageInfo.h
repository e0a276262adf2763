#pragma once
#include "engine/base/Event.h"
#include "engine/base/Owned.h"
#include "engine/container/Implements.h"
#include "engine/container/ServiceKey.h"
#include "game/common/SignalHandler.h"

namespace game {
using namespace engine;

/// The channel of one signal type, shared by all buses. A signal must be declared here before it can be used.
class IMessageInfo {
public:
    virtual ~IMessageInfo() = default;
    virtual ServiceKey MessageType() const = 0;
    virtual void Publish(const void* signal) const = 0;  // returns when every handler has run
    virtual Subscription Subscribe(const AnySignalHandler& handler) = 0;
};

template <class Signal> class MessageInfo final : public Implements<IMessageInfo> {
public:
    ServiceKey MessageType() const override { return KeyOf<Signal>(); }
    void Publish(const void* signal) const override { _channel(*static_cast<const Signal*>(signal)); }
    Subscription Subscribe(const AnySignalHandler& handler) override {
        const auto& typed = static_cast<const SignalHandler<Signal>&>(handler);
        if (const auto* direct = typed.AsDelegate()) return _channel.Subscribe(*direct);
        auto adapter = MakeOwned<Adapter>(typed);
        Adapter* target = adapter.get();
        return Subscription([adapter = std::move(adapter), held = _channel.Subscribe({target, &Adapter::Handle})] {});
    }

private:
    struct Adapter : Lifetime {  // for handlers that don't take the signal
        explicit Adapter(const SignalHandler<Signal>& handler) : Handler(handler) {}
        void Handle(const Signal& signal) { Handler(signal); }
        SignalHandler<Signal> Handler;
    };
    Event<const Signal&> _channel;
};

}  // namespace game
