#include "engine/container/Implements.h"
#include "game/activities/messages/IMissionMessagePresenter.h"
#include "game/activities/messages/MessageMissionNarrativeConfig.h"
#include "game/activities/missions/actions/IMissionAction.h"
#include "game/activities/missions/actions/MissionActionConfigs.h"

namespace game {

/// Somebody calls the player over the radio.
struct ShowMissionMessageConfig : AbstractMissionActionConfig {
    std::string Name() const override { return "ShowMissionMessage"; }

    MessageMissionNarrativeConfig Narrative;

    DESCRIBED(ShowMissionMessageConfig)
};
DESCRIBE(ShowMissionMessageConfig, Narrative)

namespace {

class ShowMissionMessageAction final : public Implements<IMissionAction> {
public:
    ShowMissionMessageAction(const ShowMissionMessageConfig& config, const MissionActionContext&,
                             IMissionMessagePresenter* messagePresenter)
        : _config(config), _messagePresenter(messagePresenter) {}
    Task<> Invoke() override {
        _messagePresenter->TryShowMessage(_config.Narrative);
        co_return;
    }

private:
    const ShowMissionMessageConfig& _config;
    IMissionMessagePresenter* _messagePresenter;
};
const MissionActions::Kind<ShowMissionMessageConfig, ShowMissionMessageAction> s_kind;

}  // namespace
}  // namespace game
