#include "game/Velmora/Common/Metagame/Configuration/Data/UnitInventory/UnitInventoryViewConfig.h"

namespace game {

DESCRIBE(DefaultUnitInventorySetConfig, DefaultItems)
DESCRIBE(UnitInventoryItemViewConfig, Id, Rarity, Title, Description, Price, IconId, AvailabilityCondition)
DESCRIBE(UnitInventoryViewSetConfig, Items)

}  // namespace game
