#pragma once
#include <unordered_map>
#include <vector>

#include "engine/base/OrderedMap.h"
#include "engine/container/EntryPoints.h"
#include "engine/container/ObjectResolver.h"
#include "game/common/MessageInfo.h"

namespace game {

/// Fires and receives signals by type, at once. Unknown types go to the parent's bus. If a handler returns a task,
/// nobody waits for it.
class SignalBusBase : public Implements<IDisposable> {
public:
    SignalBusBase(const std::vector<IMessageInfo*>& infos, SignalBusBase* parentBus);

    /// A handler's error is thrown to the caller.
    template <class Signal> void Fire(const Signal& signal) { FireAs(KeyOf<Signal>(), &signal); }
    /// Equal handlers are only added once:  bus->Subscribe<UnitDeathSignal>({this, &Stage::OnUnitDeath});
    template <class Signal> void Subscribe(SignalHandler<Signal> callback) { SubscribeTo(KeyOf<Signal>(), callback); }
    template <class Signal> void Unsubscribe(const SignalHandler<Signal>& callback) {
        UnsubscribeFrom(KeyOf<Signal>(), callback);
    }
    /// Like Subscribe, but lasts only as long as the returned subscription.
    template <class Signal> Subscription Listen(SignalHandler<Signal> callback) {
        return ListenTo(KeyOf<Signal>(), callback);
    }
    void Dispose() override;  // ends all subscriptions made here

    void FireAs(ServiceKey type, const void* signal);
    void SubscribeTo(ServiceKey type, const AnySignalHandler& callback);
    void UnsubscribeFrom(ServiceKey type, const AnySignalHandler& callback);
    Subscription ListenTo(ServiceKey type, const AnySignalHandler& callback);

private:
    struct SubscriptionKey {
        ServiceKey Type;
        AnySignalHandler Callback;
        bool operator==(const SubscriptionKey& other) const = default;
    };
    struct HashOfKey {
        std::size_t operator()(const SubscriptionKey& key) const {
            return key.Callback.Hash() * 31 + std::hash<ServiceKey>{}(key.Type);
        }
    };
    IMessageInfo& Find(ServiceKey type) const;

    OrderedMap<ServiceKey, IMessageInfo*> _typeToMessageInfo;
    std::unordered_map<SubscriptionKey, Subscription, HashOfKey> _subscriptions;
    SignalBusBase* _parentBus;
};

/// The bus of one container scope.
class SignalBus final : public SignalBusBase {
public:
    SignalBus(std::vector<IMessageInfo*> infos, IObjectResolver* scope)
        : SignalBusBase(infos, GetParentSignalBus(scope)) {}

private:
    static SignalBus* GetParentSignalBus(IObjectResolver* scope);
};

}  // namespace game
