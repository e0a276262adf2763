/*
 * Names the fields of the drop types for the engine's descriptions and copies single drop entries.
 */
#include "game/world/loot/UnitDropConfig.h"

#include "engine/storage/Content.h"
#include "game/metagame/core/IContent.h"
#include "game/units/IUnit.h"
#include "game/units/attributes/Conditions.h"

namespace game {

DESCRIBE(DropConfig, Content, DropContainerID, dropChance)
DESCRIBE(UnitDropConfig, maxDropItemsAmount, baseDrop, nonDroppableWeaponSet, ignoreDropAttributeSet)

DropConfig DropConfig::Clone() const {
    DropConfig copy;
    copy.SetDropChance(DropChance());
    copy.DropContainerID = DropContainerID;
    // The clone is cast back to the loot interface; an entry without content stays without.
    copy.Content = Content ? std::dynamic_pointer_cast<IWorldLootContent>(Content->Clone()) : nullptr;
    return copy;
}

}  // namespace game
