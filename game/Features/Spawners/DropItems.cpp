#include "game/Features/Spawners/DropItems.h"

#include "game/Units/CoreUnit/Attributes/Conditions.h"

namespace game {

DESCRIBE(AbstractDropItem, weight, drop, blockDropCondition)
DESCRIBE_DERIVED(CashDropItem, AbstractDropItem)
DESCRIBE_DERIVED(HealDropItem, AbstractDropItem)
DESCRIBE_DERIVED(EmptyDropItem, AbstractDropItem)

}  // namespace game
