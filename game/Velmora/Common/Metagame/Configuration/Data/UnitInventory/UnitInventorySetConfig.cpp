#include "game/Velmora/Common/Metagame/Configuration/Data/UnitInventory/UnitInventorySetConfig.h"

#include "engine/render/Material.h"
#include "engine/render/Mesh.h"

namespace game {

DESCRIBE(ItemClothingConfig, mesh, materials)
DESCRIBE(UnitInventoryItemConfig, id, type, clothes, body)
DESCRIBE(SuitConfig, id, clothes)
DESCRIBE(UnitInventorySetConfig, inventoryItems, suits)

}  // namespace game
