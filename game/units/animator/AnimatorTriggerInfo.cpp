#include "game/units/animator/AnimatorTriggerInfo.h"

namespace game {

DESCRIBE(AnimatorTriggerInfo, parameterName, parameterValue)

}  // namespace game
