#include "engine/container/Implements.h"
#include "engine/program/Application.h"
#include "game/activities/cutscenes/IStoryScenes.h"
#include "game/activities/missions/actions/IMissionAction.h"
#include "game/activities/missions/actions/MissionActionConfigs.h"
#include "game/metagame/progress/IPlayerTagsService.h"

namespace game {

/// An action of missions: a scene that each player sees once, however often he begins the mission.
struct ShowSceneOnceConfig : AbstractMissionActionConfig {
    std::string Name() const override { return "ShowSceneOnce"; }

    GameObjectAssetId SceneId;

    DESCRIBED(ShowSceneOnceConfig)
};
DESCRIBE(ShowSceneOnceConfig, SceneId)

namespace {

class ShowSceneOnceAction final : public Implements<IMissionAction> {
public:
    ShowSceneOnceAction(const ShowSceneOnceConfig& config, const MissionActionContext&, IStoryScenes* scenes,
                        IPlayerTagsService* playerTags)
        : _config(config), _scenes(scenes), _playerTags(playerTags) {}
    Task<> Invoke() override {
        const std::string tag = "Seen/" + std::string(_config.SceneId.Text());
        if (_playerTags->IsTagExist(tag) || !Application::HasAudience()) co_return;
        co_await _scenes->ShowAsync(_config.SceneId, LocalizationId(), {});
        _playerTags->SetTagActive(tag, true);
    }

private:
    const ShowSceneOnceConfig& _config;
    IStoryScenes* _scenes;
    IPlayerTagsService* _playerTags;
};
const MissionActions::Kind<ShowSceneOnceConfig, ShowSceneOnceAction> s_kind;

}  // namespace
}  // namespace game
