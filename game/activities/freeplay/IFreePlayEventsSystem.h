#pragma once
#include <memory>

#include "engine/base/Event.h"
#include "engine/base/Type.h"
#include "engine/loop/Cancellation.h"
#include "engine/loop/Task.h"

namespace game {
using namespace engine;

struct AbstractFreePlayEventConfiguration;

enum class FreePlayEventStatus {
    None,                 // not started
    Active,               // in progress
    ActivityConflict,     // a challenge has started
    Skip,                 // the player left without a fight
    SkipWithoutActivity,  // nothing happened in time
    RunAway,              // the player fought, but then left
    PlayerDeath,
    Complete,
    SafeHouseConflict,  // the player has entered the safe house
};
DESCRIBE_ENUM(FreePlayEventStatus, None, Active, ActivityConflict, Skip, SkipWithoutActivity, RunAway, PlayerDeath,
              Complete, SafeHouseConflict)
class IFreePlayEvent {
public:
    virtual ~IFreePlayEvent() = default;
    virtual Task<FreePlayEventStatus> PlayAsync(CancellationToken token) = 0;
    virtual void ActivityConflictStop() = 0;
    virtual void SafeHouseConflictStop() = 0;
};
class IFreePlayEventsFactory {
public:
    virtual ~IFreePlayEventsFactory() = default;
    virtual std::shared_ptr<IFreePlayEvent> Create(const AbstractFreePlayEventConfiguration& eventConfig) = 0;
};
class IFreePlayEventsSystem {
public:
    virtual ~IFreePlayEventsSystem() = default;
    virtual Event<IFreePlayEvent*, FreePlayEventStatus>& OnStopped() = 0;
    virtual void StopForScene() = 0;  // its people would appear in the scene, and shoot there
};

}  // namespace game
