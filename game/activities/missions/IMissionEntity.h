#pragma once
#include <memory>

#include "engine/loop/Cancellation.h"
#include "engine/loop/Task.h"

namespace engine {
class SceneObject;
}

namespace game {
using namespace engine;

class IMissionEntityConfig;
struct MissionEntityId;

/// Something that a mission has placed in the world.
class IMissionEntity {
public:
    virtual ~IMissionEntity() = default;
    virtual const MissionEntityId& Id() const = 0;
    virtual SceneObject* Entity() const = 0;
};
class IMissionEntityProvider {
public:
    virtual ~IMissionEntityProvider() = default;
    virtual IMissionEntity* TryGet(const MissionEntityId& id) const = 0;  // nullptr if there is none
};
class IMissionEntityFactory {
public:
    virtual ~IMissionEntityFactory() = default;
    virtual Task<> UnloadAsync() = 0;  // scenes left behind by missions
    virtual Task<std::shared_ptr<IMissionEntity>> SpawnAsync(const IMissionEntityConfig& entity,
                                                             CancellationToken cancellationToken) = 0;
    virtual Task<> DestroyAsync(std::shared_ptr<IMissionEntity> entity, CancellationToken cancellationToken,
                                float delay) = 0;       // s
    virtual void LeaveBehind(IMissionEntity& car) = 0;  // hands it over to the traffic
};

}  // namespace game
