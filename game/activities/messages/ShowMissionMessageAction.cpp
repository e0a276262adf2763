#include "engine/container/Implements.h"
#include "engine/container/Lazy.h"
#include "game/activities/messages/IMissionMessagePresenter.h"
#include "game/activities/messages/MessageMissionNarrativeConfig.h"
#include "game/activities/missions/IMissionChainsService.h"
#include "game/activities/missions/actions/IMissionAction.h"
#include "game/activities/missions/actions/MissionActionConfigs.h"
#include "game/metagame/progress/IMissionChainProgressService.h"
#include "game/metagame/progress/MissionChainProgress.h"

namespace game {

/// A mission action: somebody calls the player over the radio.
struct ShowMissionMessageConfig : AbstractMissionActionConfig {
    std::string Name() const override { return "ShowMissionMessage"; }

    MessageMissionNarrativeConfig Narrative;
    std::string AfterMission;  // a mission's id: only called if it was the last one won

    DESCRIBED(ShowMissionMessageConfig)
};
DESCRIBE(ShowMissionMessageConfig, Narrative, AfterMission)

namespace {

class ShowMissionMessageAction final : public Implements<IMissionAction> {
public:
    ShowMissionMessageAction(const ShowMissionMessageConfig& config, const MissionActionContext&,
                             IMissionMessagePresenter* messagePresenter, IMissionChainProgressService* progress,
                             Lazy<IMissionChainsService> missionChainsService)
        : _config(config),
          _messagePresenter(messagePresenter),
          _progress(progress),
          _missionChainsService(missionChainsService) {}
    Task<> Invoke() override {
        const std::string& after = _config.AfterMission;
        const bool isDue = after.empty() ? IsBeginning() : _missionChainsService->LastCompletedMission() == after;
        if (!isDue) co_return;
        _messagePresenter->TryShowMessage(_config.Narrative);
        co_return;
    }

private:
    /// On a retry, or if he returns in the middle of a mission, he has already heard it.
    bool IsBeginning() const {
        return !_progress->HasAcceptedMission() || _progress->GetAcceptedMissionProgress().Attempts == 0;
    }

    const ShowMissionMessageConfig& _config;
    IMissionMessagePresenter* _messagePresenter;
    IMissionChainProgressService* _progress;
    Lazy<IMissionChainsService> _missionChainsService;  // lazy, as it indirectly creates these actions
};
const MissionActions::Kind<ShowMissionMessageConfig, ShowMissionMessageAction> s_kind;

}  // namespace
}  // namespace game
