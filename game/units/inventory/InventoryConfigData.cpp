/*
 * Registers the inventory configs' fields by name, so renaming one means changing it here too.
 */
#include "game/units/inventory/InventoryConfigData.h"

namespace game {

DESCRIBE(EquipmentSlotConfig, HolderId, availableTypes)
DESCRIBE(InventoryConfig, capacityLimit, slots)
DESCRIBE(InventoryConfigData, baseConfig)

}  // namespace game
