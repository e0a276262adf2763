#pragma once
#include "engine/base/Type.h"

namespace game {
using namespace engine;

enum class SelectPlanBy { Length, Cost };
DESCRIBE_ENUM(SelectPlanBy, Length, Cost)

struct GoalPlannerSettings {
    bool WriteLog = false;
    bool WriteFullLog = false;              // also each step of a found plan
    bool WriteLongPlanLog = false;          // the steps of what took long
    bool WritePlanningDurationLog = false;  // how long it took, when it took long
    int MinimalLogPriority = 3;             // only queues of at least this priority write
    float LongPlanningDuration = 1;         // s
    bool ExitOnFirstSuccessGoal = false;    // takes the first plan found, not the cheapest
    int MaxIterations = 1000;               // nodes that the search for one goal may process
    int MaxNodesToExpand = 1000;            // nodes that may wait for it
    SelectPlanBy OverrideCurrentPlan = SelectPlanBy::Cost;
    float MinimalCostDeltaToOverridePlan = 1.5f;  // so much cheaper must a plan be to replace a running one
    int MaxIterationsPerFrame = 0;
    /// An idle agent takes a plan that once led to its goal: at once, but not the cheapest one for where it stands.
    bool UseCachedPlans = false;

    DESCRIBED(GoalPlannerSettings)
};

}  // namespace game
