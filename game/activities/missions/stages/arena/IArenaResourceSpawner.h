/*
 * Describes a spawner of arena resources that reports spawns and pick-ups. The span from Resources
 * views the spawner's own list, so fetch it again after StartSpawn or Clear.
 */
#pragma once
#include <memory>
#include <span>

#include "game/activities/missions/stages/arena/IArenaResource.h"

namespace game {

class IArenaResourceSpawner {
public:
    virtual ~IArenaResourceSpawner() = default;
    virtual Event<IUnit*, IArenaResource*>& OnResourceCollected() = 0;
    virtual Event<IArenaResource*>& OnResourceSpawned() = 0;
    virtual std::span<const std::shared_ptr<IArenaResource>> Resources() const = 0;  // their order changes every frame
    virtual void StartSpawn() = 0;
    virtual void StopSpawn() = 0;  // existing resources stay
    virtual void Clear() = 0;
};

}  // namespace game
