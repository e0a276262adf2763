/*
 * Follows scene loads and chooses the scene for missions. After Initialize has subscribed to the
 * bus, a SceneLoadedSignal updates the current id, then the fog, and last of all notifies the
 * listeners, who therefore see both already changed. The mission scene is not stored but worked
 * out from the configuration on each call.
 */
#include "game/start/SceneService.h"

#include "engine/render/Environment.h"
#include "engine/scene/SceneLoading.h"
#include "game/activities/missions/configurations/MissionChainsDatabase.h"
#include "game/common/Binding.h"
#include "game/common/SignalBus.h"
#include "game/common/log/DevLogs.h"
#include "game/common/signals/Signals.h"
#include "game/metagame/configuration/IGameFeaturesConfiguration.h"

namespace game {

BINDING(SceneService) { builder.BindInterfacesTo<SceneService>(); }

SceneService::SceneService(SignalBus* signalBus, IGameFeaturesConfiguration* gameFeaturesConfiguration,
                           IMissionChainsDatabase* missionChainsDatabase)
    : _signalBus(signalBus),
      _gameFeaturesConfiguration(gameFeaturesConfiguration),
      _missionChainsDatabase(missionChainsDatabase) {}

void SceneService::Initialize() {
    _sceneLoaded = _signalBus->Listen<SceneLoadedSignal>({this, &SceneService::OnSceneLoaded});
}

void SceneService::OnSceneLoaded(const SceneLoadedSignal& signal) {
    _currentSceneId = SceneId(signal.SceneName);
    // This can switch fog off but not on: a scene that loads without fog stays without it even if
    // FogEnabled is true.
    Environment::SetFogOn(Environment::IsFogOn() && _gameFeaturesConfiguration->FogEnabled());
    _onSceneChanged(_currentSceneId);
}

SceneId SceneService::CurrentMissionSceneId() const {
    const std::string& scene = _gameFeaturesConfiguration->OverrideSceneId();
    // An override counts only if its scene exists. A name with no scene is logged and the default
    // is used; an empty name means no override and falls through silently.
    if (!scene.empty() && SceneLoading::Exists(scene)) return SceneId(scene);
    if (!scene.empty()) DevLogs::LogError("There is no scene \"" + scene + "\" to take the city's place");
    return _missionChainsDatabase->DefaultScene();
}

}  // namespace game
