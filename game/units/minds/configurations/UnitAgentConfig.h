#pragma once
#include <string>
#include <vector>

#include "engine/base/Type.h"
#include "game/common/Ids.h"
#include "game/units/npc/configurations/NpcParametersConfig.h"

namespace game {
using namespace engine;

struct BaseActionConfig;
struct BaseGoalConfig;

/// A behaviour: the goals that an NPC may have, and the actions for reaching them.
struct UnitAgentConfig {
    AgentBehaviourId Id() const { return AgentBehaviourId(id); }
    float EnemyDetectDistance() const { return Parameters->enemyDetectDistance; }
    float LeaderDetectDistance() const { return Parameters->leaderDetectDistance; }

    void AfterLoad();

    std::string id;
    float minimalAggroToAttack = 1;
    const NpcParametersConfig* Parameters = nullptr;
    std::vector<const BaseGoalConfig*> goalSet;  // of equal ones, the earlier wins
    std::vector<const BaseActionConfig*> actionSet;

    DESCRIBED(UnitAgentConfig)
};

}  // namespace game
