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
    Finish->OnTriggerCheckpoint().Add({this, &LineOfObstacles::FinishReached});
    for (const Ref<Checkpoint>& floor : FloorTriggers) {
        floor->OnTriggerCheckpoint().Add({this, &LineOfObstacles::OnFloorDetected});
    }
    for (const Ref<Checkpoint>& checkpoint : Checkpoints) {
        checkpoint->OnTriggerCheckpoint().Add({this, &LineOfObstacles::CheckpointReached});
    }
}

void LineOfObstacles::OnDisabled() {
    if (Finish) Finish->OnTriggerCheckpoint().Remove({this, &LineOfObstacles::FinishReached});
    for (const Ref<Checkpoint>& floor : FloorTriggers) {
        if (floor) floor->OnTriggerCheckpoint().Remove({this, &LineOfObstacles::OnFloorDetected});
    }
    for (const Ref<Checkpoint>& checkpoint : Checkpoints) {
        if (checkpoint) checkpoint->OnTriggerCheckpoint().Remove({this, &LineOfObstacles::CheckpointReached});
    }
}

void LineOfObstacles::OnFloorDetected(Checkpoint* floor, IUnit* /*unit*/) {
    _onPlayerFall();
    floor->ResetTriggerInNextFixedUpdate().Forget();
}

void LineOfObstacles::CheckpointReached(Checkpoint* checkpoint, IUnit* /*unit*/) {
    checkpoint->OnTriggerCheckpoint().Remove({this, &LineOfObstacles::CheckpointReached});
    _onPlayerReachCheckpoint(checkpoint->CheckpointPosition());
}

}  // namespace game
