/*
 * Lists the two authored fields of a calculated attribute condition.
 */
#include "game/units/attributes/CalculatedUnitAttributeCondition.h"

namespace game {

DESCRIBE(CalculatedUnitAttributeCondition, attribute, Condition)

}  // namespace game
