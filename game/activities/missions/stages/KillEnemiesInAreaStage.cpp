#include "game/activities/missions/stages/KillEnemiesInAreaStage.h"

namespace game {

DESCRIBE_DERIVED(KillEnemiesInAreaStageConfig, AbstractMissionStageConfig, GoalCounterLocalizationId, AreaCenter,
                 AreaRadius, NpcConfigList)

static const MissionStages::Kind<KillEnemiesInAreaStageConfig, KillEnemiesInAreaStage> s_kind;

Task<> KillEnemiesInAreaStage::OnPrepareAsync(CancellationToken cancellationToken) {
    const Vector3 areaCenter = PositionsProvider->Get(Config.AreaCenter).Position();
    co_await PrepareFightAsync(areaCenter, Config.AreaRadius, cancellationToken);
}

void KillEnemiesInAreaStage::OnEnter() {
    ActivateEnemies();
    _mark.Show(*this, [this] { _mark.Update(Player(), LivingEnemies()); });
}

Task<> KillEnemiesInAreaStage::OnDestroyAsync(MissionClearReason /*clearReason*/,
                                              CancellationToken /*cancellationToken*/) {
    _mark.Remove();
    ClearFight();
    co_return;
}

}  // namespace game
