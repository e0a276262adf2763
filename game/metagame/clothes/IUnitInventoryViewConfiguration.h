#pragma once
#include "game/common/Ids.h"

namespace game {

struct UnitInventoryItemViewConfig;

class IUnitInventoryViewConfiguration {
public:
    virtual ~IUnitInventoryViewConfiguration() = default;
    virtual const UnitInventoryItemViewConfig* GetViewConfig(
        CustomizationItemId id) const = 0;  // nullptr: the shop has no such item
};

}  // namespace game
