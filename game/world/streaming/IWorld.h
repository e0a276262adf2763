#pragma once
#include <memory>

#include "engine/base/Event.h"
#include "engine/base/Vector.h"
#include "engine/loop/Task.h"

namespace engine {
class Transform;
}

namespace game {
using namespace engine;

class ILodLevelResolver;

/// Limits set by the quality level.
struct WorldPerformanceData {
    int MaxPropsLodLevel = 0;  // the most detailed level allowed
};

/// Part of a chunk that changes with its level of detail: 0 is the nearest.
class IWorldChunkChild {
public:
    virtual ~IWorldChunkChild() = default;
    virtual Task<> InitializeAsync() = 0;
    virtual Task<> SetLODAsync(int lodLevel) = 0;  // ends when everything has appeared or disappeared
};
class IWorldConfigurations {
public:
    virtual ~IWorldConfigurations() = default;
    virtual float DecreaseLodLevelDelay() const = 0;  // s
    virtual int UpdateChunkRadius() const = 0;        // chunks
    virtual Vector3 ChunkSize() const = 0;            // m
    virtual bool UpdateAllChunks() const = 0;
    virtual std::shared_ptr<ILodLevelResolver> GetLODLevelResolver() const = 0;
};
class IWorldChunk {
public:
    virtual ~IWorldChunk() = default;
    virtual Event<int>& OnPropsLODUpdated() = 0;
    virtual Event<int>& OnMissionStandLODUpdated() = 0;
    virtual Vector3 CenterPosition() const = 0;
    virtual int PropsLOD() const = 0;
    virtual int MissionStandLOD() const = 0;
    virtual Task<> Initialize(int initialLodLevel, const IWorldConfigurations& configurations) = 0;
    virtual void SetPropsLOD(int level) = 0;
    virtual void SetMissionStandLOD(int level) = 0;
    virtual void SetQuality(WorldPerformanceData data) = 0;
    virtual bool Contains(Vector3 point) const = 0;
    virtual bool IsFilling() const = 0;  // it still lacks props for its level of detail
};

/// The city in chunks, which show their details around the player.
class IWorld {
public:
    virtual ~IWorld() = default;
    virtual void SetObserver(Transform* anchor) = 0;
    virtual Task<> Initialize() = 0;
    virtual Task<> Update() = 0;
    virtual void SetQuality(WorldPerformanceData data) = 0;
    virtual IWorldChunk* TryGetChunk(Vector3 point) const = 0;  // nullptr: none
    virtual bool IsFilling() const = 0;                         // things that the observer should see are still loading
};
class IWorldProvider {
public:
    virtual ~IWorldProvider() = default;
    virtual IWorld* Current() const = 0;  // nullptr: none yet
};
class IWorldStorage {
public:
    virtual ~IWorldStorage() = default;
    virtual void SetCurrent(IWorld* world) = 0;
};

}  // namespace game
