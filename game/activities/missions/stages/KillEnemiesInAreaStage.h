#pragma once
#include <vector>

#include "engine/base/Format.h"
#include "game/activities/missions/stages/AbstractAreaFightStage.h"
#include "game/activities/missions/stages/parts/NearestEnemyMark.h"
#include "game/units/factory/UnitBlueprintConfig.h"

namespace game {

struct KillEnemiesInAreaStageConfig : AbstractMissionStageConfig {
    std::string StageName() const override {
        return Format("Ликвидировать {0} цели в области радиусом ({1})м.", NpcConfigList.size(), AreaRadius);
    }

    LocalizationId GoalCounterLocalizationId;
    MissionPointId AreaCenter;  // the centre of the cover available to them
    float AreaRadius = 0;       // m
    std::vector<NpcSpawnConfig> NpcConfigList;

    DESCRIBED(KillEnemiesInAreaStageConfig)
};

class KillEnemiesInAreaStage final : public AbstractAreaFightStage<KillEnemiesInAreaStageConfig> {
public:
    KillEnemiesInAreaStage(const KillEnemiesInAreaStageConfig& config,
                           const BaseMissionStageServicesContainer& services, IUnitFactory* unitFactory,
                           IShelterProvider* shelterProvider)
        : AbstractAreaFightStage(config, services, unitFactory, shelterProvider),
          _mark(PointsOfInterestStorage, IndicatorOffset) {}

protected:
    Task<> OnPrepareAsync(CancellationToken cancellationToken) override;
    void OnEnter() override;
    void OnExit(MissionStageProgressResponse) override { _mark.Remove(); }
    Task<> OnDestroyAsync(MissionClearReason clearReason, CancellationToken cancellationToken) override;

private:
    NearestEnemyMark _mark;
};

}  // namespace game
