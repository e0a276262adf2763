#pragma once
#include "engine/loop/Cancellation.h"
#include "engine/loop/Task.h"

namespace game {
using namespace engine;

class IMissionEntityProvider;

/// Spawns a mission's entities and removes them again, according to its stages.
class IMissionEntityLifetimeManager {
public:
    virtual ~IMissionEntityLifetimeManager() = default;
    virtual IMissionEntityProvider& Provider() = 0;
    virtual Task<> EnterStageAsync(int stageIndex, CancellationToken cancellationToken) = 0;     // from 0
    virtual Task<> FailStageAsync(int stageIndex, CancellationToken cancellationToken) = 0;      // from 0
    virtual Task<> CompleteStageAsync(int stageIndex, CancellationToken cancellationToken) = 0;  // from 0
    virtual Task<> ForceClearAsync(CancellationToken cancellationToken) = 0;
};

}  // namespace game
