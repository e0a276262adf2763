/*
 * Finds how an inventory item is displayed by searching the configured view set from start to end.
 */
#include "game/Velmora/Common/Metagame/Configuration/UnitInventory/UnitInventoryViewConfiguration.h"

#include "game/Infrastructure/Installers/Binding.h"
#include "game/Velmora/Common/Metagame/Configuration/Data/GameConfig.h"
#include "game/Velmora/Common/Metagame/Configuration/Data/UnitInventory/UnitInventoryViewConfig.h"

namespace game {

BINDING(UnitInventoryViewConfiguration) { builder.BindInterfacesTo<UnitInventoryViewConfiguration>(); }

// Returns a pointer into the config, or null for an unknown id. With duplicate ids the first entry
// wins.
const UnitInventoryItemViewConfig* UnitInventoryViewConfiguration::GetViewConfig(CustomizationItemId id) const {
    for (const UnitInventoryItemViewConfig& item : *Config().UnitInventoryViewSet) {
        if (item.Id == id) return &item;
    }
    return nullptr;
}

}  // namespace game
