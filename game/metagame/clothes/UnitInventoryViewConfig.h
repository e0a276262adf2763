#pragma once
#include <memory>

#include "engine/base/OrderedMap.h"
#include "game/common/Ids.h"
#include "game/metagame/clothes/CustomizationItemType.h"
#include "game/metagame/clothes/IAvailabilityCondition.h"
#include "game/metagame/configuration/data/ListScriptableObject.h"
#include "game/metagame/core/IPrice.h"
#include "game/metagame/core/Rarity.h"

namespace game {

/// Clothes worn from the start.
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
    std::shared_ptr<IPrice> Price;  // none: it's free
    SpriteAssetId IconId;
    std::shared_ptr<IAvailabilityCondition> AvailabilityCondition;

    DESCRIBED(UnitInventoryItemViewConfig)
};
struct UnitInventoryViewSetConfig : ListScriptableObject<UnitInventoryItemViewConfig> {
    DESCRIBED(UnitInventoryViewSetConfig)
};

}  // namespace game
