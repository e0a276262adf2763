/*
 * Describes the name and value that make up a trigger.
 */
#include "game/Units/CoreUnit/Animator/AnimatorTriggerInfo.h"

namespace game {

DESCRIBE(AnimatorTriggerInfo, parameterName, parameterValue)

}  // namespace game
