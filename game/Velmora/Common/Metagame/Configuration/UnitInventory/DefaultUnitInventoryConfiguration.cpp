/*
 * Exposes the default customization items, a map from item type to item id, so each type has at
 * most one default.
 */
#include "game/Velmora/Common/Metagame/Configuration/UnitInventory/DefaultUnitInventoryConfiguration.h"

#include "game/Infrastructure/Installers/Binding.h"
#include "game/Velmora/Common/Metagame/Configuration/Data/GameConfig.h"
#include "game/Velmora/Common/Metagame/Configuration/Data/UnitInventory/UnitInventoryViewConfig.h"

namespace game {

BINDING(DefaultUnitInventoryConfiguration) { builder.BindInterfacesTo<DefaultUnitInventoryConfiguration>(); }

// Returned by reference from DefaultUnitInventorySet, which must be present in the config.
const OrderedMap<CustomizationItemType, CustomizationItemId>& DefaultUnitInventoryConfiguration::DefaultItems() const {
    return Config().DefaultUnitInventorySet->DefaultItems;
}

}  // namespace game
