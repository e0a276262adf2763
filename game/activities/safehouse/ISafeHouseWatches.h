#pragma once
#include "engine/loop/Cancellation.h"
#include "engine/loop/Task.h"

namespace game {
using namespace engine;

/// Zones that lead from the city into the safe house and back.
class ISafeHouseTeleportingService {
public:
    virtual ~ISafeHouseTeleportingService() = default;
    virtual Task<> StartTeleportProcess(CancellationToken token) = 0;  // until it is cancelled
};
/// The shops that people in the safe house open.
class ISafeHouseNpcTriggerService {
public:
    virtual ~ISafeHouseNpcTriggerService() = default;
    virtual void ActivateNpcTriggers() = 0;
    virtual void DeactivateNpcTriggers() = 0;
};

}  // namespace game
