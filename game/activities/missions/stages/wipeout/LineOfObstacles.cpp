#include "game/activities/missions/stages/wipeout/LineOfObstacles.h"

#include "engine/scene/Transform.h"
#include "game/activities/missions/configurations/MissionPointConfigUtility.h"

namespace game {

DESCRIBE(LineOfObstacles, PlayerSpawnPoints, Checkpoints, FloorTriggers, Finish, cutscene)

std::vector<MissionPointConfig> LineOfObstacles::PlayerSpawnPointSet() const {
    std::vector<MissionPointConfig> points;
    for (const Ref<Transform>& point : PlayerSpawnPoints) points.push_back(MissionPointConfigUtility::Convert(*point));
    return points;
}

void LineOfObstacles::OnEnabled() {
    _triggers.Add(Finish->OnTriggerCheckpoint().Subscribe({this, &LineOfObstacles::FinishReached}));
    for (const Ref<Checkpoint>& floor : FloorTriggers) {
        _triggers.Add(floor->OnTriggerCheckpoint().Subscribe({this, &LineOfObstacles::OnFloorDetected}));
    }
    for (const Ref<Checkpoint>& checkpoint : Checkpoints) {
        _triggers.Add(checkpoint->OnTriggerCheckpoint().Subscribe({this, &LineOfObstacles::CheckpointReached}));
    }
}
void LineOfObstacles::OnDisabled() { _triggers.Clear(); }

void LineOfObstacles::OnFloorDetected(Checkpoint* floor, IUnit* /*unit*/) {
    _onPlayerFall();
    floor->ResetTriggerInNextFixedUpdate().Forget();
}

void LineOfObstacles::CheckpointReached(Checkpoint* checkpoint, IUnit* /*unit*/) {
    checkpoint->OnTriggerCheckpoint().Remove({this, &LineOfObstacles::CheckpointReached});  // each counts only once
    _onPlayerReachCheckpoint(checkpoint->CheckpointPosition());
}

}  // namespace game
