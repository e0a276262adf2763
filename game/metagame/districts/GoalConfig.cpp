/*
 * Lists the described fields of the goal configs; the kinds without fields of their own still name
 * their base, which brings in _target.
 */
#include "game/metagame/districts/GoalConfig.h"

namespace game {

DESCRIBE(GoalConfig, _target)
DESCRIBE_DERIVED(CompleteMissionGoalConfig, GoalConfig)
DESCRIBE_DERIVED(KillEnemyGoalConfig, GoalConfig)
DESCRIBE_DERIVED(OpenLootBoxGoalConfig, GoalConfig, LootBoxType)

}  // namespace game
