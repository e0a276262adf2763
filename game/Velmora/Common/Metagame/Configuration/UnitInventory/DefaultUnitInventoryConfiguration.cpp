#include "game/Velmora/Common/Metagame/Configuration/UnitInventory/DefaultUnitInventoryConfiguration.h"

#include "game/Velmora/Common/Metagame/Configuration/Data/GameConfig.h"
#include "game/Velmora/Common/Metagame/Configuration/Data/UnitInventory/UnitInventoryViewConfig.h"

namespace game {

const OrderedMap<CustomizationItemType, CustomizationItemId>& DefaultUnitInventoryConfiguration::DefaultItems() const {
    return Config().DefaultUnitInventorySet->DefaultItems;
}

}  // namespace game
