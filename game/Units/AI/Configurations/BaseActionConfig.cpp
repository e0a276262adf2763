/*
 * Describes baseCost as the field that action configs share.
 */
#include "game/Units/AI/Configurations/BaseActionConfig.h"

namespace game {

DESCRIBE(BaseActionConfig, baseCost)

}  // namespace game
