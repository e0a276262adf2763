#include "game/Units/Inventory/InventoryConfigData.h"

namespace game {

DESCRIBE(EquipmentSlotConfig, HolderId, availableTypes)
DESCRIBE(InventoryConfig, capacityLimit, slots)
DESCRIBE(InventoryConfigData, baseConfig)

}  // namespace game
