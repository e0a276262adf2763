#pragma once
#include <memory>

#include "engine/base/Event.h"
#include "engine/base/Type.h"
#include "engine/container/Implements.h"
#include "engine/loop/Cancellation.h"
#include "engine/loop/Task.h"

namespace game {
using namespace engine;

class ICarAI;

enum class DropPassengerBehaviourType { Default, Pursuit, NonDrop };
DESCRIBE_ENUM(DropPassengerBehaviourType, Default, Pursuit, NonDrop)

class IPassengerDropBehaviourConfig {
public:
    virtual ~IPassengerDropBehaviourConfig() = default;
    virtual float DefaultLeaveDistance() const = 0;  // metres to the player
};
struct PassengerDropBehaviourConfig : IPassengerDropBehaviourConfig {
    using Implemented = InterfaceList<IPassengerDropBehaviourConfig>;
    float DefaultLeaveDistance() const override { return defaultLeaveDistance; }

    float defaultLeaveDistance = 0;

    DESCRIBED(PassengerDropBehaviourConfig)
};

/// Decides when a police car drops its passengers.
class IPassengerDropBehaviour {
public:
    virtual ~IPassengerDropBehaviour() = default;
    virtual Event<>& OnReadyToDrop() = 0;
    virtual const char* StaysFor() const = 0;  // what they are waiting for
    virtual Task<> StartBehaviourAsync(CancellationToken token) = 0;
};
class IPassengerDropBehaviourFactory {
public:
    virtual ~IPassengerDropBehaviourFactory() = default;
    virtual std::shared_ptr<IPassengerDropBehaviour> Create(DropPassengerBehaviourType behaviourType,
                                                            ICarAI* carAI) = 0;
};

}  // namespace game
