#pragma once
#include <span>
#include <vector>

#include "engine/base/Event.h"
#include "engine/base/Ref.h"
#include "game/common/MissionPoints.h"

namespace game {
using namespace engine;

class Checkpoint;
class ICutscene;

/// An obstacle course: the player runs from a spawn point through its checkpoints to the finish.
class ILineOfObstacles {
public:
    virtual ~ILineOfObstacles() = default;
    virtual Event<>& OnReachFinish() = 0;
    virtual Event<>& OnPlayerFall() = 0;
    virtual Event<MissionPointConfig>& OnPlayerReachCheckpoint() = 0;  // with his new respawn point; once for each
    virtual ICutscene* Cutscene() const = 0;
    virtual std::vector<MissionPointConfig> PlayerSpawnPointSet() const = 0;
    virtual std::span<const Ref<Checkpoint>> CheckpointSet() const = 0;  // in the order of the course
};

}  // namespace game
