#pragma once
#include <memory>
#include <string>

#include "engine/loop/Cancellation.h"
#include "engine/loop/Task.h"

namespace game {
using namespace engine;

class IConditionConfig;
class ILaunchMissionMethodConfig;
class IMissionPointProvider;

/// One mission waiting to be accepted.
class IMissionAcceptAwaiter {
public:
    virtual ~IMissionAcceptAwaiter() = default;
    virtual Task<std::string> WaitUntilAcceptAsync(CancellationToken cancellationToken) = 0;  // returns the mission key
    virtual Task<> DestroyAsync(CancellationToken cancellationToken) = 0;
};
class IMissionAcceptAwaiterFactory {
public:
    virtual ~IMissionAcceptAwaiterFactory() = default;
    virtual std::shared_ptr<IMissionAcceptAwaiter> Create(const std::string& missionId,
                                                          const IConditionConfig& isAvailableCondition,
                                                          const ILaunchMissionMethodConfig& config,
                                                          IMissionPointProvider* pointProvider) = 0;
};

}  // namespace game
