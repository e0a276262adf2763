#include "game/activities/missions/stages/CompletePathStage.h"

#include "engine/base/Owned.h"
#include "engine/loop/Waits.h"
#include "game/activities/objectives/MissionObjectives.h"

namespace game {

static const MissionStages::Kind<CompletePathStageConfig, CompletePathStage> s_kind;

DESCRIBE_DERIVED(CompletePathStageConfig, AbstractMissionStageConfig, Path)

Task<> CompletePathStage::OnPrepareAsync(CancellationToken /*cancellationToken*/) {
    PreparePath();
    _reachFinishObjective = MakeShared<StaticMessageObjective>(Config.MainGoalLocalizationId);
    RegisterObjective(_reachFinishObjective);
    co_return;
}

void CompletePathStage::OnEnter() {
    PointsOfInterestStorage->Add(Path->PointOfInterest());
    Path->SetIsActive(true);
    _reachFinishObjective->SetVisibility(true);
    ShowGoal(Config.MainGoalLocalizationId);
    StageLoop = Watch(Player());
    StageLoop.Start(*this);
}

Routine CompletePathStage::Watch(Ref<IUnit> player) {
    do {
        co_await NextFrame{};
    } while (!IsPathComplete(*player));
    _isPlayerCompletePath = true;
}

}  // namespace game
