#include "game/metagame/clothes/UnitInventoryViewConfiguration.h"

#include "game/common/Binding.h"
#include "game/metagame/clothes/UnitInventoryViewConfig.h"
#include "game/metagame/configuration/data/GameConfig.h"

namespace game {

BINDING(UnitInventoryViewConfiguration) { builder.BindInterfacesTo<UnitInventoryViewConfiguration>(); }

const UnitInventoryItemViewConfig* UnitInventoryViewConfiguration::GetViewConfig(CustomizationItemId id) const {
    for (const UnitInventoryItemViewConfig& item : *Config().UnitInventoryViewSet) {
        if (item.Id == id) return &item;
    }
    return nullptr;
}

}  // namespace game
