#pragma once
#include "engine/loop/Cancellation.h"
#include "engine/loop/Task.h"

namespace game {
using namespace engine;

/// Moves the player between the city and the safe house when he steps into one of their zones.
class ISafeHouseTeleportingService {
public:
    virtual ~ISafeHouseTeleportingService() = default;
    virtual Task<> StartTeleportProcess(CancellationToken token) = 0;  // runs until cancelled
};
/// Opens shops when the player walks up to the people in the safe house.
class ISafeHouseNpcTriggerService {
public:
    virtual ~ISafeHouseNpcTriggerService() = default;
    virtual void ActivateNpcTriggers() = 0;
    virtual void DeactivateNpcTriggers() = 0;
};

}  // namespace game
