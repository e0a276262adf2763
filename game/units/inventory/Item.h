#pragma once
#include <string>
#include <string_view>
#include <vector>

#include "engine/base/Type.h"
#include "game/common/Ids.h"
#include "game/units/inventory/InventoryConfigData.h"
#include "game/units/inventory/ItemId.h"

namespace game {
using namespace engine;

struct ItemAttribute {
    std::string name;
    int value = 0;

    DESCRIBED(ItemAttribute)
};

/// Attributes count as the same if their names match, whatever their values.
struct ItemAttributeHelper {
    static void CopyTo(const ItemAttribute& from, ItemAttribute& to) { to = from; }
    static bool Contains(const std::vector<ItemAttribute>& attributes, std::string_view name);
    static const ItemAttribute* GetAttributeByType(const std::vector<ItemAttribute>& attributes,
                                                   std::string_view name);  // nullptr: none
    static bool Equals(const ItemAttribute& a, const ItemAttribute& b) { return a.name == b.name; }
};

struct ItemProperties {
    SpriteAssetId Icon;
    ItemType Type = ItemType::MeleeWeapon;
    bool Equipable = false;
    bool Stackable = false;
    int StackLimit = 0;

    DESCRIBED(ItemProperties)
};

/// Something that a unit can carry: an authored asset, identified by its name.
class Item {
public:
    ItemId Id() const;
    const GameObjectAssetId& BaseObject() const { return _baseObject; }    // held or worn
    const GameObjectAssetId& WorldObject() const { return _worldObject; }  // lying in the world
    const ItemProperties& Properties() const { return _properties; }
    const std::vector<ItemAttribute>& Attributes() const { return _attributes; }
    int Amount() const { return _amount; }
    void SetAmount(int amount) { _amount = amount; }

private:
    mutable ItemId _id;
    GameObjectAssetId _baseObject;
    GameObjectAssetId _worldObject;
    ItemProperties _properties;
    std::vector<ItemAttribute> _attributes;
    int _amount = 0;

    DESCRIBED(Item)
};

class IItemsDatabase {
public:
    virtual ~IItemsDatabase() = default;
    virtual const Item* Get(const ItemId& id) const = 0;  // nullptr: none
};
struct ItemsDatabase : IItemsDatabase {
    const Item* Get(const ItemId& id) const override;

    std::vector<const Item*> Items;

    DESCRIBED(ItemsDatabase)
};
struct EquipmentHolderPointsDatabase {
    std::vector<std::string> Items;  // places on a body

    DESCRIBED(EquipmentHolderPointsDatabase)
};

// The parts of a saved inventory.

struct ItemData {
    ItemData() = default;
    explicit ItemData(const Item& item) : id(item.Id()), amount(item.Amount()), attributes(item.Attributes()) {}

    ItemId id;
    int amount = 0;
    std::vector<ItemAttribute> attributes;

    DESCRIBED(ItemData)
};
struct EquipmentSlotData {
    bool hasItem = false;
    int indexOfItem = 0;  // among the inventory's items

    DESCRIBED(EquipmentSlotData)
};
struct InventoryData {
    std::vector<ItemData> itemData;
    std::vector<EquipmentSlotData> equipmentSlots;

    DESCRIBED(InventoryData)
};

}  // namespace game
