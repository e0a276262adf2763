#pragma once
#include <memory>

#include "engine/base/OrderedMap.h"
#include "game/Velmora/Common/Metagame/Configuration/Data/ListScriptableObject.h"
#include "game/Velmora/Common/Metagame/Configuration/Data/UnitInventory/CustomizationItemType.h"
#include "game/Velmora/Common/Metagame/Configuration/Data/UnitInventory/IAvailabilityCondition.h"
#include "game/Velmora/Common/Metagame/Core/IPrice.h"
#include "game/Velmora/Common/Metagame/Core/Ids.h"
#include "game/Velmora/Common/Metagame/Core/Rarity.h"

namespace game {

/// What is worn from the start.
struct DefaultUnitInventorySetConfig {
    OrderedMap<CustomizationItemType, CustomizationItemId> DefaultItems;

    DESCRIBED(DefaultUnitInventorySetConfig)
};

/// An item as the shop shows it.
struct UnitInventoryItemViewConfig {
    CustomizationItemId Id;
    game::Rarity Rarity = game::Rarity::None;
    LocalizationId Title;
    LocalizationId Description;
    std::shared_ptr<IPrice> Price;  // none: it costs nothing
    SpriteAssetId IconId;
    std::shared_ptr<IAvailabilityCondition> AvailabilityCondition;

    DESCRIBED(UnitInventoryItemViewConfig)
};
struct UnitInventoryViewSetConfig : ListScriptableObject<UnitInventoryItemViewConfig> {
    DESCRIBED(UnitInventoryViewSetConfig)
};

}  // namespace game
