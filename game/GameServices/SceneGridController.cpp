#include "game/GameServices/SceneGridController.h"

#include "game/DefaultUtils/SignalBus.h"
#include "game/GameServices/Signals/Signals.h"
#include "game/Infrastructure/Installers/Binding.h"

namespace game {

BINDING(SceneGridController) { builder.BindInterfacesTo<SceneGridController>(); }

void SceneGridController::Initialize() {
    _sceneGridService->SetObserver(&_observer);
    _signalBus->Subscribe<SceneLoadedSignal>({this, &SceneGridController::OnSceneLoaded});
}
void SceneGridController::Dispose() {
    _signalBus->Unsubscribe<SceneLoadedSignal>({this, &SceneGridController::OnSceneLoaded});
}
void SceneGridController::OnSceneLoaded(const SceneLoadedSignal&) { _sceneGridService->SetActive(true); }

}  // namespace game
