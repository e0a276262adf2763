#pragma once
#include <memory>
#include <span>
#include <string>
#include <vector>

#include "game/planner/IAction.h"
#include "game/planner/search/FastPriorityQueue.h"
#include "game/planner/state/StateConditions.h"

namespace game {

class IAgentMemory;

/// Something an agent may want: an authored asset, shared by all agents that want it.
class IGoalConfig {
public:
    virtual ~IGoalConfig() = default;
    virtual std::string Name() const = 0;
    virtual bool OverrideBlocked() const = 0;      // no new plans while it is pursued
    virtual float DelayAfterError() const = 0;     // s
    virtual float DelayAfterComplete() const = 0;  // s
    virtual std::span<const std::unique_ptr<IStateCondition>> AvailabilityConditionSet() const = 0;
    virtual const WorldState& Goal() const = 0;                          // the wanted state
    virtual float PlanningPriority(const WorldState& memory) const = 0;  // the lowest is planned first
};

/// One agent's goal, with the latest plan that leads to it.
class BaseGoal : public INode {
public:
    BaseGoal(const IGoalConfig& config, IAgentMemory& memory);

    const std::string& Name() const { return _name; }
    bool IsPossible() const;
    float PlanningPriority() const;
    const WorldState& GoalState() const { return _config->Goal(); }
    bool OverrideBlocked() const { return _config->OverrideBlocked(); }
    float GetErrorDelay() const { return _config->DelayAfterError(); }
    float GetSuccessDelay() const { return _config->DelayAfterComplete(); }
    std::vector<std::string> DebugConditions() const;

    ActionPlan& Plan() { return _plan; }
    void SetPlan(ActionPlan plan) { _plan = std::move(plan); }

private:
    const IGoalConfig* _config;
    IAgentMemory* _memory;
    std::string _name;
    ActionPlan _plan;
};

}  // namespace game
