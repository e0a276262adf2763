#pragma once
#include "game/activities/missions/configurations/MissionConfig.h"

namespace game {

enum class MissionEntityLifetimeResponse { DoNothing, ShouldSpawn, ShouldDestroy, ShouldDestroyWithDelay };

/// Says what happens to one group of entities when a stage begins or ends.
class MissionEntityLifetime {
public:
    MissionEntityLifetime(const MissionEntityLifetimeConfig& config, int stagesInMission)
        : _config(config), _stagesInMission(stagesInMission) {}
    void SetSpawnState(bool isSpawned) { _isSpawned = isSpawned; }
    MissionEntityLifetimeResponse EnterStage(int stageIndex) const;
    MissionEntityLifetimeResponse FailStage(int stageIndex) const;  // even what lasts longer than the mission goes
    MissionEntityLifetimeResponse CompleteStage(int stageIndex) const;

private:
    MissionEntityLifetimeConfig _config;
    int _stagesInMission;
    bool _isSpawned = false;
};

}  // namespace game
