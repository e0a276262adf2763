#include "game/activities/missions/stages/KillEnemiesInAreaStage.h"

namespace game {

DESCRIBE_DERIVED(KillEnemiesInAreaStageConfig, AbstractMissionStageConfig, GoalCounterLocalizationId, AreaCenter,
                 AreaRadius, NpcConfigList)

static const MissionStages::Kind<KillEnemiesInAreaStageConfig, KillEnemiesInAreaStage> s_kind;

Task<> KillEnemiesInAreaStage::OnPrepareAsync(CancellationToken cancellationToken) {
    const Vector3 areaCenter = PositionsProvider->Get(Config.AreaCenter).Position();
    co_await PrepareFightAsync(areaCenter, Config.AreaRadius, cancellationToken);
}

Task<> KillEnemiesInAreaStage::OnDestroyAsync(MissionClearReason /*clearReason*/,
                                              CancellationToken /*cancellationToken*/) {
    ClearFight();
    co_return;
}

}  // namespace game
