/*
 * Lets listeners follow metric signals. Unsubscribing takes the handler again, so a listener
 * should keep the delegate it subscribed.
 */
#pragma once
#include "engine/base/Delegate.h"

namespace game {
using namespace engine;

struct GameMetricSignal;

class IGameMetricObservable {
public:
    virtual ~IGameMetricObservable() = default;
    virtual void Subscribe(Delegate<void(const GameMetricSignal&)> handler) = 0;
    virtual void Unsubscribe(const Delegate<void(const GameMetricSignal&)>& handler) = 0;
};

}  // namespace game
