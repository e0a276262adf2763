#include "game/metagame/clothes/DefaultUnitInventoryConfiguration.h"

#include "game/common/Binding.h"
#include "game/metagame/clothes/UnitInventoryViewConfig.h"
#include "game/metagame/configuration/data/GameConfig.h"

namespace game {

BINDING(DefaultUnitInventoryConfiguration) { builder.BindInterfacesTo<DefaultUnitInventoryConfiguration>(); }

const OrderedMap<CustomizationItemType, CustomizationItemId>& DefaultUnitInventoryConfiguration::DefaultItems() const {
    return Config().DefaultUnitInventorySet->DefaultItems;
}

}  // namespace game
