/*
 * Abstracts the default customization items, keyed by item type.
 */
#pragma once
#include "engine/base/OrderedMap.h"
#include "game/Velmora/Common/Metagame/Configuration/Data/UnitInventory/CustomizationItemType.h"
#include "game/Velmora/Common/Metagame/Core/Ids.h"

namespace game {
using namespace engine;

// The using directive above also makes engine names visible in namespace game for every file that
// includes this header.
class IDefaultUnitInventoryConfiguration {
public:
    virtual ~IDefaultUnitInventoryConfiguration() = default;
    virtual const OrderedMap<CustomizationItemType, CustomizationItemId>& DefaultItems()
        const = 0;  // what is worn from the start
};

}  // namespace game
