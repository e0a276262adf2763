/*
 * Resets the street environment when the scene or the mission starts over. Initialize subscribes
 * to two signals, and both handlers end in Reset, which empties the traffic and dynamic object
 * services and then synchronizes the traffic lights. A loaded scene is reset at once, while a
 * mission restart goes through a short wait first. Dispose drops both subscriptions.
 */
#include "game/city/EnvironmentController.h"

#include "engine/loop/Waits.h"
#include "game/city/population/IDynamicObjectsService.h"
#include "game/city/traffic/ICarTrafficService.h"
#include "game/city/traffic/lights/ITrafficLightService.h"
#include "game/common/Binding.h"
#include "game/common/SignalBus.h"
#include "game/common/signals/Signals.h"

namespace game {

BINDING(EnvironmentController) { builder.BindInterfacesTo<EnvironmentController>(); }

void EnvironmentController::Initialize() {
    _subscriptions.Add(_signalBus->Listen<SceneLoadedSignal>({this, &EnvironmentController::SceneLoaded}));
    _subscriptions.Add(_signalBus->Listen<MissionRestartSignal>({this, &EnvironmentController::RestartMission}));
}
void EnvironmentController::Dispose() { _subscriptions.Clear(); }
/// Cars and people would vanish before the player's eyes: the screen is still darkening.
Task<> EnvironmentController::ResetInTheDarkAsync() {
    constexpr float Darkens = 0.4f;  // s
    co_await RealSeconds{Darkens};
    Reset();
}
void EnvironmentController::Reset() {
    _carTrafficService->Clear();
    _dynamicObjectsService->Clear();
    _trafficLightService->SynchronizeLights();
}

}  // namespace game
