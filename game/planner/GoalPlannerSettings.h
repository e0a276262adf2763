#pragma once
#include "engine/base/Type.h"

namespace game {
using namespace engine;

enum class SelectPlanBy { Length, Cost };
DESCRIBE_ENUM(SelectPlanBy, Length, Cost)

struct GoalPlannerSettings {
    bool WriteLog = false;
    bool WriteFullLog = false;              // including each step of a plan
    bool WriteLongPlanLog = false;          // the steps of plans that took long
    bool WritePlanningDurationLog = false;  // how long planning took, if it took long
    int MinimalLogPriority = 3;             // only queues of at least this priority write
    float LongPlanningDuration = 1;         // s; anything above took long
    bool ExitOnFirstSuccessGoal = false;    // takes the first plan found, not the cheapest
    int MaxIterations = 1000;               // the most nodes that the search for one goal may process
    int MaxNodesToExpand = 1000;            // the most nodes that may wait to be processed
    SelectPlanBy OverrideCurrentPlan = SelectPlanBy::Cost;
    float MinimalCostDeltaToOverridePlan = 1.5f;  // a plan must be cheaper by this much to replace a running one
    int MaxIterationsPerFrame = 0;
    /// An idle agent reuses a plan that once led to its goal: immediate, but perhaps not the cheapest from here.
    bool UseCachedPlans = false;

    DESCRIBED(GoalPlannerSettings)
};

}  // namespace game
