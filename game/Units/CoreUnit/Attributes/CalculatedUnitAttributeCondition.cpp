/*
 * Describes the pair of an attribute and its condition.
 */
#include "game/Units/CoreUnit/Attributes/CalculatedUnitAttributeCondition.h"

namespace game {

DESCRIBE(CalculatedUnitAttributeCondition, attribute, Condition)

}  // namespace game
