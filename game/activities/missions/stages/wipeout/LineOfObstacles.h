#pragma once
#include "engine/base/Type.h"
#include "engine/scene/Component.h"
#include "game/activities/cutscenes/SequentialCutscene.h"
#include "game/activities/missions/stages/wipeout/Checkpoint.h"
#include "game/activities/missions/stages/wipeout/ILineOfObstacles.h"

namespace game {

class LineOfObstacles : public Component, public ILineOfObstacles {
public:
    Event<>& OnReachFinish() override { return _onReachFinish; }
    Event<>& OnPlayerFall() override { return _onPlayerFall; }
    Event<MissionPointConfig>& OnPlayerReachCheckpoint() override { return _onPlayerReachCheckpoint; }
    ICutscene* Cutscene() const override { return cutscene.Get(); }
    std::vector<MissionPointConfig> PlayerSpawnPointSet() const override;
    std::span<const Ref<Checkpoint>> CheckpointSet() const override { return Checkpoints; }

protected:
    void OnEnabled() override;
    void OnDisabled() override;

private:
    void FinishReached(Checkpoint*, IUnit*) { _onReachFinish(); }
    void OnFloorDetected(Checkpoint* floor, IUnit* unit);
    void CheckpointReached(Checkpoint* checkpoint, IUnit* unit);

    std::vector<Ref<Transform>> PlayerSpawnPoints;  // one is chosen at random
    std::vector<Ref<Checkpoint>> Checkpoints;       // in the order of the course
    std::vector<Ref<Checkpoint>> FloorTriggers;     // below the course, to catch those who fall off
    Ref<Checkpoint> Finish;
    Ref<SequentialCutscene> cutscene;
    Event<> _onReachFinish, _onPlayerFall;
    Event<MissionPointConfig> _onPlayerReachCheckpoint;
    Subscriptions _triggers;

    DESCRIBED(LineOfObstacles)
};

}  // namespace game
