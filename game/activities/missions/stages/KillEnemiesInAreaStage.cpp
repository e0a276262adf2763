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
    _mark.Add();
    _markRoutine = KeepMarkUpToDate();
    _markRoutine.Start(*this);
}

Routine KillEnemiesInAreaStage::KeepMarkUpToDate() {
    for (;; co_await Seconds{NearestEnemyMark::Interval}) _mark.Update(Player(), LivingEnemies());
}

void KillEnemiesInAreaStage::RemoveMark() {
    _markRoutine.Stop();
    _mark.Remove();
}

Task<> KillEnemiesInAreaStage::OnDestroyAsync(MissionClearReason /*clearReason*/,
                                              CancellationToken /*cancellationToken*/) {
    RemoveMark();
    ClearFight();
    co_return;
}

}  // namespace game
