#include "game/units/conditions/IConditionConfig.h"

namespace game {

DESCRIBE(TrueConditionConfig)
DESCRIBE(FalseConditionConfig)
DESCRIBE(IsDevelopmentBuildConditionConfig)
DESCRIBE(IsAvailableMissionTagConditionConfig, missionTag)

}  // namespace game
