/*
 * Describes the fields of UnitAgentConfig, among them its goal and action sets.
 */
#include "game/Units/AI/Configurations/UnitAgentConfig.h"

#include "game/Units/AI/Configurations/BaseActionConfig.h"
#include "game/Units/AI/Configurations/BaseGoalConfig.h"

namespace game {

DESCRIBE(UnitAgentConfig, id, minimalAggroToAttack, Parameters, goalSet, actionSet)

}  // namespace game
