/*
 * Registers the fields of the drop items and gives the weapon drop its own way of copying and
 * filling itself. Its contents depend on the unit, so a copy starts with an empty drop list and
 * Initialize adds the weapon in hand.
 */
#include "game/world/loot/DropItems.h"

#include "game/metagame/core/Contents.h"
#include "game/units/IUnit.h"
#include "game/units/attributes/Conditions.h"
#include "game/units/shooting/IWeaponController.h"
#include "game/units/shooting/weapon/TestWeapon.h"

namespace game {

DESCRIBE(AbstractDropItem, weight, drop, blockDropCondition)
DESCRIBE_DERIVED(CashDropItem, AbstractDropItem)
DESCRIBE_DERIVED(HealDropItem, AbstractDropItem)
DESCRIBE_DERIVED(WeaponDropItem, AbstractDropItem, dropContainerID)
DESCRIBE_DERIVED(EmptyDropItem, AbstractDropItem)

std::shared_ptr<IDropItem> WeaponDropItem::Clone() const {
    auto clone = std::make_shared<WeaponDropItem>();
    // Weight() cuts off to whole hundredths, so an authored 0.257 becomes 25 and is copied as
    // 0.25.
    clone->weight = static_cast<float>(Weight()) / 100;
    clone->blockDropCondition = blockDropCondition;
    clone->dropContainerID = dropContainerID;
    return clone;
}
void WeaponDropItem::Initialize(IUnit* unit) {
    const TestWeapon* weapon = unit->WeaponController()->CurrentActiveWeapon();
    if (weapon == nullptr) return;
    DropConfig config;
    config.Content = std::make_shared<WeaponContent>(weapon->Id(), weapon->ammoClipCapacity);
    config.DropContainerID = dropContainerID;
    config.SetDropChance(100);
    // Appends, so a second call on the same item would add a second entry.
    drop.push_back(std::move(config));
}

}  // namespace game
