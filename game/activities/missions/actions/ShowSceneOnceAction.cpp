/*
 * Defines one mission action completely, from its config to its registration. Invoke() asks
 * IStoryScenes whether the scene was seen and otherwise waits until it has been shown.
 */
#include "engine/container/Implements.h"
#include "engine/program/Application.h"
#include "game/activities/cutscenes/IStoryScenes.h"
#include "game/activities/missions/actions/IMissionAction.h"
#include "game/activities/missions/actions/MissionActionConfigs.h"

namespace game {

/// A mission action: shows a scene only once to each player, however often he starts the mission.
struct ShowSceneOnceConfig : AbstractMissionActionConfig {
    std::string Name() const override { return "ShowSceneOnce"; }

    GameObjectAssetId SceneId;

    DESCRIBED(ShowSceneOnceConfig)
};
DESCRIBE(ShowSceneOnceConfig, SceneId)

namespace {

class ShowSceneOnceAction final : public Implements<IMissionAction> {
public:
    // The context is part of the signature that the registry expects, but neither the points nor
    // the mission's name matter here.
    ShowSceneOnceAction(const ShowSceneOnceConfig& config, const MissionActionContext&, IStoryScenes* scenes)
        : _config(config), _scenes(scenes) {}
    Task<> Invoke() override {
        // Either condition skips the scene without an error, so the mission goes on. Nothing is
        // recorded here: showing the scene only once relies on what IsSeen() reports.
        if (_scenes->IsSeen(_config.SceneId) || !Application::HasAudience()) co_return;
        co_await _scenes->ShowAsync(_config.SceneId, LocalizationId(), {});
    }

private:
    // Refers to the mission's config, which has to outlive the action.
    const ShowSceneOnceConfig& _config;
    IStoryScenes* _scenes;
};
const MissionActions::Kind<ShowSceneOnceConfig, ShowSceneOnceAction> s_kind;

}  // namespace
}  // namespace game
