#include "game/Velmora/Common/Metagame/Configuration/Data/UnitInventory/UnitInventorySetConfig.h"

#include "engine/render/Material.h"
#include "engine/render/Mesh.h"

namespace game {

DESCRIBE(ItemClothingConfig, Mesh, Materials)
DESCRIBE(UnitInventoryItemConfig, _id, _type, Clothing, Body)
DESCRIBE(SuitConfig, _id, Clothes)
DESCRIBE(UnitInventorySetConfig, InventoryItems, Suits)

}  // namespace game
