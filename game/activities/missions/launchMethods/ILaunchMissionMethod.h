#pragma once
#include <memory>

#include "engine/loop/Cancellation.h"
#include "engine/loop/Task.h"

namespace game {
using namespace engine;

class ILaunchMissionMethodConfig;
class IMissionPointProvider;

/// The way in which one mission on offer is accepted.
class ILaunchMissionMethod {
public:
    virtual ~ILaunchMissionMethod() = default;
    virtual Task<> WaitForAcceptAsync(CancellationToken cancellationToken) = 0;
    virtual Task<> DestroyAsync(CancellationToken cancellationToken) = 0;  // removes what it shows; may be called twice
};
class ILaunchMissionMethodFactory {
public:
    virtual ~ILaunchMissionMethodFactory() = default;
    virtual std::shared_ptr<ILaunchMissionMethod> Create(const ILaunchMissionMethodConfig& config,
                                                         IMissionPointProvider* pointProvider) = 0;
};

}  // namespace game
