#include "game/units/minds/configurations/UnitAgentConfig.h"

#include "engine/base/Errors.h"
#include "game/units/minds/configurations/BaseActionConfig.h"
#include "game/units/minds/configurations/BaseGoalConfig.h"

namespace game {

DESCRIBE(UnitAgentConfig, id, minimalAggroToAttack, Parameters, goalSet, actionSet)

void UnitAgentConfig::AfterLoad() {
    if (Parameters == nullptr) throw ArgumentError("behaviour " + id + " has no Parameters");
}

}  // namespace game
