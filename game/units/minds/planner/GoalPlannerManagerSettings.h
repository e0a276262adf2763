#pragma once
#include <vector>

#include "engine/base/OrderedMap.h"
#include "engine/base/Type.h"
#include "game/planner/GoalPlannerSettings.h"
#include "game/units/npc/NpcRole.h"

namespace game {
using namespace engine;

struct BaseActionConfig;
struct BaseGoalConfig;

struct GOAPThredPriorityConfig {
    int Priority = 0;
    int ParallelThreadsAmount = 0;

    DESCRIBED(GOAPThredPriorityConfig)
};
struct SimplificationToPriorityMap {
    int Level = 0;  // the NPC's simplification level
    int Priority = 0;

    DESCRIBED(SimplificationToPriorityMap)
};

struct PlanConfig {
    std::vector<const BaseActionConfig*> ActionSequence;

    DESCRIBED(PlanConfig)
};
struct PlanSetConfig {
    std::vector<PlanConfig> PlanSet;

    DESCRIBED(PlanSetConfig)
};
struct PrewarmPlanConfig {
    bool usePrewarmed = false;
    OrderedMap<const BaseGoalConfig*, PlanSetConfig> GoalToPlanSet;
    bool UsePrewarmedPlans() const { return usePrewarmed; }

    DESCRIBED(PrewarmPlanConfig)
};

struct GoalPlannerManagerSettings {
    std::vector<GOAPThredPriorityConfig> PriorityConfig;
    OrderedMap<NpcRole, std::vector<SimplificationToPriorityMap>> rolePriorityMapping;
    GoalPlannerSettings Planner;
    GoalPlannerSettings AsyncPlanner;
    bool UseAsyncPlanner = false;
    game::PrewarmPlanConfig PrewarmPlanConfig;

    int TotalThreadsAmount() const;
    int GetPriority(NpcRole role, int simplificationLevel) const;  // 0 if nothing is set

    DESCRIBED(GoalPlannerManagerSettings)
};

}  // namespace game
