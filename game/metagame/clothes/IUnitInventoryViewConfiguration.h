#pragma once
#include "game/common/Ids.h"

namespace game {

struct UnitInventoryItemViewConfig;

class IUnitInventoryViewConfiguration {
public:
    virtual ~IUnitInventoryViewConfiguration() = default;
    /// nullptr: the shop has no such item.
    virtual const UnitInventoryItemViewConfig* GetViewConfig(CustomizationItemId id) const = 0;
};

}  // namespace game
