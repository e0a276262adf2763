#include "engine/container/Implements.h"
#include "game/GameServices/Mission/Actions/IMissionAction.h"
#include "game/GameServices/Mission/Actions/MissionActionConfigs.h"
#include "game/GameServices/Narrative/IMissionMessagePresenter.h"
#include "game/GameServices/Narrative/MessageMissionNarrativeConfig.h"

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
