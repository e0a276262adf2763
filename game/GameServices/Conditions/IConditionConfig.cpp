#include "game/GameServices/Conditions/IConditionConfig.h"

namespace game {

DESCRIBE(TrueConditionConfig)
DESCRIBE(FalseConditionConfig)
DESCRIBE(IsDevelopmentBuildConditionConfig)
DESCRIBE(IsAvailableMissionTagConditionConfig, missionTag)

}  // namespace game
