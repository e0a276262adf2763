#pragma once
#include <vector>

#include "game/activities/missions/stages/AbstractAreaFightStage.h"
#include "game/units/factory/UnitBlueprintConfig.h"

namespace game {

struct KillEnemiesInAreaStageConfig : AbstractMissionStageConfig {
    LocalizationId GoalCounterLocalizationId;
    MissionPointId AreaCenter;  // of the cover that they may use
    float AreaRadius = 0;       // m
    std::vector<NpcSpawnConfig> NpcConfigList;

    DESCRIBED(KillEnemiesInAreaStageConfig)
};

class KillEnemiesInAreaStage final : public AbstractAreaFightStage<KillEnemiesInAreaStageConfig> {
public:
    KillEnemiesInAreaStage(const KillEnemiesInAreaStageConfig& config,
                           const BaseMissionStageServicesContainer& services, IUnitFactory* unitFactory,
                           IShelterProvider* shelterProvider)
        : AbstractAreaFightStage(config, services, unitFactory, shelterProvider) {}

protected:
    Task<> OnPrepareAsync(CancellationToken cancellationToken) override;
    void OnEnter() override { ActivateEnemies(); }
    void OnExit(MissionStageProgressResponse) override {}
    Task<> OnDestroyAsync(MissionClearReason clearReason, CancellationToken cancellationToken) override;
};

}  // namespace game
