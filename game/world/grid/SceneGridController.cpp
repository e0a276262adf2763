/*
 * Gives the grid service its observer, then switches the service on when SceneLoadedSignal
 * arrives. Until then its Tick returns at once, even if a grid is set.
 */
#include "game/world/grid/SceneGridController.h"

#include "game/common/Binding.h"
#include "game/common/SignalBus.h"
#include "game/common/signals/Signals.h"

namespace game {

BINDING(SceneGridController) { builder.BindInterfacesTo<SceneGridController>(); }

void SceneGridController::Initialize() {
    _sceneGridService->SetObserver(&_observer);
    _sceneLoaded = _signalBus->Listen<SceneLoadedSignal>({this, &SceneGridController::OnSceneLoaded});
}
void SceneGridController::OnSceneLoaded(const SceneLoadedSignal&) { _sceneGridService->SetActive(true); }

}  // namespace game
