#include "game/GameServices/EnvironmentController.h"

#include "game/DefaultUtils/SignalBus.h"
#include "game/Features/DynamicObjects/IDynamicObjectsService.h"
#include "game/Features/Traffic/ICarTrafficService.h"
#include "game/Features/Traffic/ITrafficLightService.h"
#include "game/GameServices/Signals/Signals.h"
#include "game/Infrastructure/Installers/Binding.h"

namespace game {

BINDING(EnvironmentController) { builder.BindInterfacesTo<EnvironmentController>(); }

void EnvironmentController::Initialize() {
    _signalBus->Subscribe<SceneLoadedSignal>({this, &EnvironmentController::SceneLoaded});
    _signalBus->Subscribe<MissionRestartSignal>({this, &EnvironmentController::RestartMission});
}
void EnvironmentController::Dispose() {
    _signalBus->Unsubscribe<SceneLoadedSignal>({this, &EnvironmentController::SceneLoaded});
    _signalBus->Unsubscribe<MissionRestartSignal>({this, &EnvironmentController::RestartMission});
}
void EnvironmentController::Reset() {
    _carTrafficService->Clear();
    _dynamicObjectsService->Clear();
    _trafficLightService->SynchronizeLights();
}

}  // namespace game
