#include "game/metagame/storage/GameSignalBus.h"

#include "game/common/AssertUtils.h"
#include "game/common/SignalBus.h"
#include "game/metagame/entities/MetagameSignals.h"

namespace game {

GameSignalBus::GameSignalBus(SignalBus* signalBus) : _signalBus(AssertUtils::NotNull(signalBus, "signalBus")) {}

void GameSignalBus::WriteMetric(const IGameMetric& gameMetric) { _signalBus.Fire(GameMetricSignal{&gameMetric}); }
void GameSignalBus::Subscribe(Delegate<void(const GameMetricSignal&)> handler) {
    _signalBus.Subscribe<GameMetricSignal>(std::move(handler));
}
void GameSignalBus::Unsubscribe(const Delegate<void(const GameMetricSignal&)>& handler) {
    _signalBus.Unsubscribe<GameMetricSignal>(handler);
}
void GameSignalBus::SubscribeTo(ServiceKey signal, AnySignalHandler handler) {
    _signalBus.SubscribeTo(signal, handler);
}
void GameSignalBus::UnsubscribeFrom(ServiceKey signal, const AnySignalHandler& handler) {
    _signalBus.UnsubscribeFrom(signal, handler);
}
Subscription GameSignalBus::ListenTo(ServiceKey signal, AnySignalHandler handler) {
    return _signalBus.ListenTo(signal, handler);
}
void GameSignalBus::FireAs(ServiceKey type, const void* signal) { _signalBus.FireAs(type, signal); }

}  // namespace game
