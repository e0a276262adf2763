/*
 * Tells the rest of the game which scene is loaded, which one missions should use and when the
 * scene changes. Its knowledge of the loaded scene comes from SceneLoadedSignal, so Initialize
 * must run before the first load that is to be noticed.
 */
#pragma once
#include "engine/base/Subscription.h"
#include "engine/container/EntryPoints.h"
#include "engine/container/Implements.h"
#include "game/common/scene/ISceneService.h"

namespace game {

class IGameFeaturesConfiguration;
class IMissionChainsDatabase;
class SignalBus;
struct SceneLoadedSignal;

class SceneService final : public Implements<ISceneService, IInitializable> {
public:
    SceneService(SignalBus* signalBus, IGameFeaturesConfiguration* gameFeaturesConfiguration,
                 IMissionChainsDatabase* missionChainsDatabase);
    void Initialize() override;
    Event<const SceneId&>& OnSceneChanged() override { return _onSceneChanged; }
    bool IsNeedReload() const override { return false; }
    // Returns a reference to the field, which the next load overwrites; copy the id to compare it
    // with a later one.
    const SceneId& CurrentSceneId() const override { return _currentSceneId; }
    SceneId CurrentMissionSceneId() const override;

private:
    void OnSceneLoaded(const SceneLoadedSignal& signal);

    Event<const SceneId&> _onSceneChanged;
    SignalBus* _signalBus;
    Subscription _sceneLoaded;
    IGameFeaturesConfiguration* _gameFeaturesConfiguration;
    IMissionChainsDatabase* _missionChainsDatabase;
    // Default-constructed until the first signal arrives.
    SceneId _currentSceneId;
};

}  // namespace game
