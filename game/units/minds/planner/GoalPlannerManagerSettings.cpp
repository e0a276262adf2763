#include "game/units/minds/planner/GoalPlannerManagerSettings.h"

#include "engine/base/Errors.h"
#include "game/units/minds/configurations/BaseActionConfig.h"
#include "game/units/minds/configurations/BaseGoalConfig.h"

namespace game {

DESCRIBE(GOAPThredPriorityConfig, Priority, ParallelThreadsAmount)
DESCRIBE(SimplificationToPriorityMap, Level, Priority)
DESCRIBE(PlanConfig, ActionSequence)
DESCRIBE(PlanSetConfig, PlanSet)
DESCRIBE(PrewarmPlanConfig, usePrewarmed, GoalToPlanSet)
DESCRIBE(GoalPlannerManagerSettings, PriorityConfig, rolePriorityMapping, Planner, AsyncPlanner, UseAsyncPlanner,
         PrewarmPlanConfig)

int GoalPlannerManagerSettings::TotalThreadsAmount() const {
    int amount = 0;
    for (const GOAPThredPriorityConfig& config : PriorityConfig) amount += config.ParallelThreadsAmount;
    return amount;
}

int GoalPlannerManagerSettings::GetPriority(NpcRole role, int simplificationLevel) const {
    const auto* levels = rolePriorityMapping.Find(role);
    if (levels == nullptr) throw KeyNotFoundError("No queue priorities are set for the role " + NameOf(role));
    for (const SimplificationToPriorityMap& entry : *levels) {
        if (entry.Level == simplificationLevel) return entry.Priority;
    }
    return 0;
}

}  // namespace game
