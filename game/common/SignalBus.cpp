#include "game/common/SignalBus.h"

#include <string>

#include "engine/base/Errors.h"
#include "game/common/ServiceName.h"
#include "game/common/log/DevLogs.h"

namespace game {

SignalBusBase::SignalBusBase(const std::vector<IMessageInfo*>& infos, SignalBusBase* parentBus)
    : _parentBus(parentBus) {
    for (IMessageInfo* info : infos) {
        IMessageInfo*& known = _typeToMessageInfo[info->MessageType()];
        if (known != nullptr) throw ArgumentError("Signal is declared twice: " + ShortNameOf(info->MessageType()));
        known = info;
    }
}

IMessageInfo& SignalBusBase::Find(ServiceKey type) const {
    for (const SignalBusBase* bus = this; bus != nullptr; bus = bus->_parentBus) {
        if (IMessageInfo* const* info = bus->_typeToMessageInfo.Find(type)) return **info;
    }
    throw InvalidOperationError("Signal is not found for type: " + ShortNameOf(type));
}

void SignalBusBase::FireAs(ServiceKey type, const void* signal) { Find(type).Publish(signal); }

void SignalBusBase::SubscribeTo(ServiceKey type, const AnySignalHandler& callback) {
    if (!callback) throw ArgumentNullError("Value cannot be null.", "callback");
    SubscriptionKey key{type, callback};
    if (_subscriptions.contains(key)) {
        if (auto info = DevLogs::Info()) info.Log("Callback already subscribed: " + ShortNameOf(type));
        return;
    }
    Subscription subscription = Find(type).Subscribe(callback);
    _subscriptions.emplace(std::move(key), std::move(subscription));
}

void SignalBusBase::UnsubscribeFrom(ServiceKey type, const AnySignalHandler& callback) {
    if (!callback) throw ArgumentNullError("Value cannot be null.", "callback");
    auto removed = _subscriptions.extract(SubscriptionKey{type, callback});
    if (!removed.empty()) removed.mapped().End();
}

Subscription SignalBusBase::ListenTo(ServiceKey type, const AnySignalHandler& callback) {
    if (!callback) throw ArgumentNullError("Value cannot be null.", "callback");
    return Find(type).Subscribe(callback);
}

void SignalBusBase::Dispose() { _subscriptions.clear(); }

SignalBus* SignalBus::GetParentSignalBus(IObjectResolver* scope) {
    IObjectResolver* parent = scope == nullptr ? nullptr : scope->Parent();
    return parent == nullptr ? nullptr : parent->Resolve<SignalBus>();
}

}  // namespace game
