#include "game/planner/search/PlanUtility.h"

namespace game {

bool PlanUtility::CanSelectGoal(const BaseGoal& goal, IAgent& agent, float maxPriority, float time) {
    if (!goal.IsPossible()) return false;
    const float* release = agent.BlackListedGoals().Find(const_cast<BaseGoal*>(&goal));
    if (release != nullptr && time < *release) return false;
    return goal.Priority < maxPriority;
}

float PlanUtility::GetPlanCost(const WorldState& currentState, const ActionPlan* plan) {
    if (plan == nullptr || plan->empty()) return NoPlanCost;
    float cost = 0;
    for (const auto& step : *plan) cost += step->Action->GetCost({&currentState, nullptr, step->Settings.get()});
    return cost;
}

float PlanUtility::GetPlanCost(const WorldState& currentState, const ActionNode* node) {
    if (node == nullptr || !node->HasPlan()) return NoPlanCost;
    float cost = 0;
    for (; node->HasPlan(); node = node->ParentNode()) {
        cost += node->Action()->GetCost({&currentState, nullptr, &node->ActionSettings()});
    }
    return cost;
}

}  // namespace game
