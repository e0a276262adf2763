/*
 * Describes an inventory's capacity and its slots, each with a place on the body and the item
 * types allowed there.
 */
#pragma once
#include <vector>

#include "engine/base/Type.h"
#include "game/units/inventory/ItemId.h"

namespace game {
using namespace engine;

enum class ItemType { MeleeWeapon, ShooterWeapon, Ammo, Armor };
// Repeats the enum's values, so a new item type has to be added to both lists.
DESCRIBE_ENUM(ItemType, MeleeWeapon, ShooterWeapon, Ammo, Armor)
struct EquipmentSlotConfig {
    EquipmentHolderPointId HolderId;  // where on the body
    std::vector<ItemType> availableTypes;

    DESCRIBED(EquipmentSlotConfig)
};
struct InventoryConfig {
    int capacityLimit = -1;  // -1: none
    std::vector<EquipmentSlotConfig> slots;

    DESCRIBED(InventoryConfig)
};
struct InventoryConfigData {
    const InventoryConfig* baseConfig = nullptr;

    DESCRIBED(InventoryConfigData)
};

}  // namespace game
