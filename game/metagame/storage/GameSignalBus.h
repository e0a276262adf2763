#pragma once
#include "engine/container/Implements.h"
#include "game/common/signals/ISignalObservable.h"
#include "game/metagame/entities/ISignalObserver.h"
#include "game/metagame/progress/IGameMetricObservable.h"
#include "game/metagame/progress/IGameMetricWriter.h"

namespace game {

class SignalBus;

/// The scope's bus, as the metagame and the game's services see it.
class GameSignalBus final
    : public Implements<ISignalObservable, ISignalObserver, IGameMetricWriter, IGameMetricObservable> {
public:
    explicit GameSignalBus(SignalBus* signalBus);
    void WriteMetric(const IGameMetric& gameMetric) override;
    void Subscribe(Delegate<void(const GameMetricSignal&)> handler) override;
    void Unsubscribe(const Delegate<void(const GameMetricSignal&)>& handler) override;

private:
    void SubscribeTo(ServiceKey signal, AnySignalHandler handler) override;
    void UnsubscribeFrom(ServiceKey signal, const AnySignalHandler& handler) override;
    Subscription ListenTo(ServiceKey signal, AnySignalHandler handler) override;
    void FireAs(ServiceKey type, const void* signal) override;

    SignalBus& _signalBus;
};

}  // namespace game
