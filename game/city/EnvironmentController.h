/*
 * Declares the controller that ties two signals to a common reset of traffic, dynamic objects and
 * lights. It has no state of its own beyond its subscriptions, and the services are held as plain
 * pointers that it never deletes.
 */
#pragma once
#include "engine/base/Subscription.h"
#include "engine/container/EntryPoints.h"
#include "engine/container/Implements.h"
#include "engine/loop/Task.h"

namespace game {
using namespace engine;

class ICarTrafficService;
class IDynamicObjectsService;
class ITrafficLightService;
class SignalBus;
struct MissionRestartSignal;
struct SceneLoadedSignal;

/// Refills the city after a scene is loaded and when a mission restarts.
class EnvironmentController final : public Implements<IInitializable, IDisposable> {
public:
    EnvironmentController(SignalBus* signalBus, ICarTrafficService* carTrafficService,
                          ITrafficLightService* trafficLightService, IDynamicObjectsService* dynamicObjectsService)
        : _signalBus(signalBus),
          _carTrafficService(carTrafficService),
          _trafficLightService(trafficLightService),
          _dynamicObjectsService(dynamicObjectsService) {}
    void Initialize() override;
    void Dispose() override;

private:
    void SceneLoaded(const SceneLoadedSignal&) { Reset(); }
    // Forget lets the handler return at once, so the signal's sender doesn't wait for the delay;
    // the reset follows later on its own.
    void RestartMission(const MissionRestartSignal&) { ResetInTheDarkAsync().Forget(); }
    Task<> ResetInTheDarkAsync();
    void Reset();

    SignalBus* _signalBus;
    ICarTrafficService* _carTrafficService;
    ITrafficLightService* _trafficLightService;
    IDynamicObjectsService* _dynamicObjectsService;
    // Filled in Initialize and cleared in Dispose, so signals reach the handlers only between
    // those two calls.
    Subscriptions _subscriptions;
};

}  // namespace game
