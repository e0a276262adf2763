#pragma once
#include "game/planner/IAgent.h"
#include "game/planner/search/ActionNode.h"

namespace game {

struct PlanUtility {
    static constexpr float NoPlanCost = 2147483648.0f;

    /// Possible, not blacklisted at that time, and more urgent than that.
    static bool CanSelectGoal(const BaseGoal& goal, IAgent& agent, float maxPriority, float time);
    /// All steps as if they were done from here.
    static float GetPlanCost(const WorldState& currentState, const ActionPlan* plan);
    static float GetPlanCost(const WorldState& currentState, const ActionNode* node);
};

}  // namespace game
