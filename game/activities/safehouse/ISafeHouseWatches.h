#pragma once
#include "engine/loop/Cancellation.h"
#include "engine/loop/Task.h"

namespace game {
using namespace engine;

/// Zones that move the player from the city into the safe house and back.
class ISafeHouseTeleportingService {
public:
    virtual ~ISafeHouseTeleportingService() = default;
    virtual Task<> StartTeleportProcess(CancellationToken token) = 0;  // runs until it is cancelled
};
/// Opens shops when the player comes to the people in the safe house.
class ISafeHouseNpcTriggerService {
public:
    virtual ~ISafeHouseNpcTriggerService() = default;
    virtual void ActivateNpcTriggers() = 0;
    virtual void DeactivateNpcTriggers() = 0;
};

}  // namespace game
