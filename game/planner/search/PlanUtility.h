#pragma once
#include "game/planner/IAgent.h"
#include "game/planner/search/ActionNode.h"

namespace game {

struct PlanUtility {
    static constexpr float NoPlanCost = 2147483648.0f;

    /// True if the goal is possible, more urgent than `maxPriority`, and not blacklisted at this time.
    static bool CanSelectGoal(const BaseGoal& goal, IAgent& agent, float maxPriority, float time);
    /// The total cost if all steps are done from here.
    static float GetPlanCost(const WorldState& currentState, const ActionPlan* plan);
    static float GetPlanCost(const WorldState& currentState, const ActionNode* node);
};

}  // namespace game
