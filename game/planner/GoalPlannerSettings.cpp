/*
 * Names the planner's settings for the engine's type description; a new field must be added to
 * this list too.
 */
#include "game/planner/GoalPlannerSettings.h"

namespace game {

DESCRIBE(GoalPlannerSettings, WriteLog, WriteFullLog, WriteLongPlanLog, WritePlanningDurationLog, MinimalLogPriority,
         LongPlanningDuration, ExitOnFirstSuccessGoal, MaxIterations, MaxNodesToExpand, OverrideCurrentPlan,
         MinimalCostDeltaToOverridePlan, MaxIterationsPerFrame, UseCachedPlans)

}  // namespace game
