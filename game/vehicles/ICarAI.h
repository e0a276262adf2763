#pragma once
#include <string>

#include "engine/base/Event.h"
#include "game/vehicles/CarConfiguration.h"

namespace game {
using namespace engine;

struct CarConfiguration;
struct CarState;
struct RoadContext;

/// A self-driving car: in traffic, for the police, or in missions.
class ICarAI {
public:
    virtual ~ICarAI() = default;
    virtual Event<>& OnHandleDestroy() = 0;  // it has blown up
    virtual Event<>& OnHealthChanged() = 0;
    virtual const std::string& Id() const = 0;
    virtual CarType Type() const = 0;
    virtual const CarConfiguration* Configuration() const = 0;  // nullptr before Construct
    virtual CarState& State() = 0;
    virtual const CarState& State() const = 0;
    virtual bool IsExist() const = 0;
    virtual void Construct(const CarConfiguration& configuration) = 0;
    virtual void Initialize(float startSpeed = 0) = 0;                           // off the road
    virtual void Initialize(const RoadContext& road, float startSpeed = 0) = 0;  // on a road; its driver sets off
    virtual void Destroy() = 0;
    virtual void UpdateAI() = 0;       // called by its owner every few frames
    virtual void UpdatePhysics() = 0;  // called in each physics step
    virtual void SetActive(bool isActive) = 0;
    virtual void Reset() = 0;  // call this before using it again
    virtual void ResetHealth() = 0;
    virtual void InteractDestroyableObject() = 0;
    virtual void LeaveAllUnitsFromVehicle() = 0;
};

}  // namespace game
