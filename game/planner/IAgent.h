#pragma once
#include <cstdint>
#include <memory>
#include <span>
#include <string>
#include <typeindex>
#include <vector>

#include "engine/base/OrderedMap.h"
#include "game/planner/BaseGoal.h"
#include "game/planner/IAction.h"

namespace game {
using namespace engine;

class ILocalSensor;

/// The facts an agent knows. Sensors write them; goals and the planner read them.
class IAgentMemory {
public:
    virtual ~IAgentMemory() = default;
    virtual WorldState& GetWorldState() = 0;
    /// Identifies the agent, for things that belong to only one.
    int HashCode() const { return static_cast<int>(reinterpret_cast<std::uintptr_t>(this) >> 4); }
};

/// Someone who makes plans: it has goals, actions that can reach them, and senses.
class IAgent {
public:
    virtual ~IAgent() = default;
    virtual AgentRuntimeDataProvider* DataProvider() const = 0;
    virtual IAgentMemory& Memory() = 0;
    virtual BaseGoal* CurrentGoal() const = 0;                     // nullptr: it has no plan
    virtual OrderedMap<BaseGoal*, float>& BlackListedGoals() = 0;  // until when, in game time
    virtual std::span<const std::shared_ptr<IAction>> ActionSet() const = 0;
    virtual int RunningActionId() const = 0;                      // -1: no step of the plan has begun
    virtual std::vector<BaseGoal*> AvailableGoalSet() const = 0;  // possible now, in their original order
    virtual std::span<const std::shared_ptr<BaseGoal>> GoalSet() const = 0;
    virtual const ActionPlan& RunningPlan() const = 0;
    virtual bool IsActive() const = 0;
    virtual std::span<BaseGoal* const> SortedGoals() const = 0;  // the most urgent first

    virtual void AddSensor(ILocalSensor* sensor) = 0;
    virtual void SetActive(bool isActive) = 0;
    virtual void Update(bool canUpdateSensors) = 0;
    virtual void ChangeBehaviour(std::vector<std::shared_ptr<BaseGoal>> newGoals,
                                 std::vector<std::shared_ptr<IAction>> actions) = 0;
    virtual IAction* GetSimilarAction(std::type_index actionKind) const = 0;  // nullptr: it can't do that
    virtual bool TryRequestNewPlan(bool ignoreDelay) = 0;
    virtual void InterruptCurrentPlan() = 0;
    virtual IAction* GetActionFromConfigType(std::type_index actionConfigType) const = 0;
    virtual std::string ToString() const = 0;
};

}  // namespace game
