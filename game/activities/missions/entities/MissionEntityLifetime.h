#pragma once
#include "game/activities/missions/configurations/MissionConfig.h"

namespace game {

enum class MissionEntityLifetimeResponse {
    DoNothing,
    ShouldSpawn,
    ShouldDestroy,
    ShouldDestroyWithDelay,
    ShouldLeaveBehind,
};

/// Decides what happens to a group of entities when a stage starts or ends.
class MissionEntityLifetime {
public:
    MissionEntityLifetime(const MissionEntityLifetimeConfig& config, int stagesInMission)
        : _config(config), _stagesInMission(stagesInMission) {}
    void SetSpawnState(bool isSpawned) { _isSpawned = isSpawned; }
    MissionEntityLifetimeResponse EnterStage(int stageIndex) const;
    MissionEntityLifetimeResponse FailStage(int stageIndex) const;  // also removes those that outlast the mission
    MissionEntityLifetimeResponse CompleteStage(int stageIndex) const;

private:
    MissionEntityLifetimeConfig _config;
    int _stagesInMission;
    bool _isSpawned = false;
};

}  // namespace game
