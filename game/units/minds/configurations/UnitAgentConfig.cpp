#include "game/units/minds/configurations/UnitAgentConfig.h"

#include "game/units/minds/configurations/BaseActionConfig.h"
#include "game/units/minds/configurations/BaseGoalConfig.h"

namespace game {

DESCRIBE(UnitAgentConfig, id, minimalAggroToAttack, Parameters, goalSet, actionSet)

}  // namespace game
