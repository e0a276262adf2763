// A mission stage that only the yard has: content/missions/yard/YardMission.json.
#include <memory>
#include <string>

#include "engine/base/Geometry.h"
#include "engine/loop/Clock.h"
#include "game/activities/missions/IMissionEntity.h"
#include "game/activities/missions/entities/MissionEntities.h"
#include "game/activities/missions/stages/AbstractMissionStage.h"
#include "game/common/MissionPoints.h"
#include "game/common/statistics/Analytics.h"
#include "game/metagame/core/GameplayActivityType.h"
#include "game/units/IUnit.h"
#include "game/units/body/IUnitBody.h"
#include "game/units/factory/NpcInitializeActions.h"

namespace game {

struct YardStageConfig : AbstractMissionStageConfig {
    std::string StageName() const override { return "Stays near a place"; }

    MissionPointId Place;
    float Radius = 0;       // m: he fails if he goes farther away
    float Duration = 0;     // s
    MissionEntityId Guest;  // somebody waiting there; missing: nobody

    DESCRIBED(YardStageConfig)
};
DESCRIBE_DERIVED(YardStageConfig, AbstractMissionStageConfig, Place, Radius, Duration, Guest)

/// The hero has to stay near a place. His death doesn't end it.
class YardStage final : public AbstractMissionStage<YardStageConfig> {
public:
    YardStage(const YardStageConfig& config, const BaseMissionStageServicesContainer& services)
        : AbstractMissionStage(config, services) {}

protected:
    bool IsStageComplete() const override { return Clock::Time() >= _end; }
    void AddDefaultFailConfigs(FailConfigs& configs) override {
        configs.push_back(std::make_unique<EmptyFailStageListenerConfig>());
    }
    void AddFailConfigs(FailConfigs& configs) override {
        configs.push_back(std::make_unique<PlayerMovedAwayFailStageListenerConfig>(
            PositionsProvider->Get(Config.Place).Position(), Config.Radius / 2, Config.Radius));
    }
    Task<> OnPrepareAsync(CancellationToken) override {
        if (const auto* guest = dynamic_cast<NpcMissionEntity*>(EntityProvider->TryGet(Config.Guest))) {
            const MissionPointConfig& place = PositionsProvider->Get(Config.Place);
            DisableNpcInitializeAction().InvokeInitialize(guest->Unit());
            SetActiveNpcInitializeAction(true).InvokeInitialize(guest->Unit());
            guest->Unit()->Body()->ForceMoveTo(place.Position());
        }
        Analytics::MissionPreStageCompleted(GameplayActivityType::Mission, "Yard", "YardMission", 0);
        co_return;
    }
    void OnEnter() override { _end = Clock::Time() + Config.Duration; }
    void OnExit(MissionStageProgressResponse) override {}
    Task<> OnDestroyAsync(MissionClearReason, CancellationToken) override { co_return; }

private:
    float _end = 0;  // s, game time
};

static const MissionStages::Kind<YardStageConfig, YardStage> s_kind;

}  // namespace game
