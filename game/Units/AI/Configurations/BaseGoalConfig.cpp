/*
 * Describes the blocking, priority and ban fields that goal configs share.
 */
#include "game/Units/AI/Configurations/BaseGoalConfig.h"

namespace game {

DESCRIBE(BaseGoalConfig, overrideBlocked, basePriority, banAfterSuccessDuration, banAfterErrorDuration)

}  // namespace game
