#pragma once
#include "engine/base/OrderedMap.h"
#include "game/common/Ids.h"
#include "game/metagame/clothes/CustomizationItemType.h"

namespace game {
using namespace engine;

class IDefaultUnitInventoryConfiguration {
public:
    virtual ~IDefaultUnitInventoryConfiguration() = default;
    virtual const OrderedMap<CustomizationItemType, CustomizationItemId>& DefaultItems()
        const = 0;  // worn from the start
};

}  // namespace game
