#include "game/metagame/clothes/UnitInventoryViewConfig.h"

namespace game {

DESCRIBE(DefaultUnitInventorySetConfig, DefaultItems)
DESCRIBE(UnitInventoryItemViewConfig, Id, Rarity, Title, Description, Price, IconId, AvailabilityCondition)
DESCRIBE(UnitInventoryViewSetConfig, Items)

}  // namespace game
