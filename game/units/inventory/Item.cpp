/*
 * Registers the item types' fields and looks up attributes by name and items by id, with nullptr
 * for no match.
 */
#include "game/units/inventory/Item.h"

#include <algorithm>

#include "engine/scene/Assets.h"

namespace game {

DESCRIBE(ItemAttribute, name, value)
DESCRIBE(ItemProperties, Icon, Type, Equipable, Stackable, StackLimit)
DESCRIBE(Item, _id, _baseObject, _worldObject, _properties, _attributes, _amount)
DESCRIBE(ItemsDatabase, Items)
DESCRIBE(EquipmentHolderPointsDatabase, Items)
DESCRIBE(ItemData, id, amount, attributes)
DESCRIBE(EquipmentSlotData, hasItem, indexOfItem)
DESCRIBE(InventoryData, itemData, equipmentSlots)

bool ItemAttributeHelper::Contains(const std::vector<ItemAttribute>& attributes, std::string_view name) {
    return GetAttributeByType(attributes, name) != nullptr;
}

const ItemAttribute* ItemAttributeHelper::GetAttributeByType(const std::vector<ItemAttribute>& attributes,
                                                             std::string_view name) {
    auto found = std::find_if(attributes.begin(), attributes.end(),
                              [name](const ItemAttribute& attribute) { return attribute.name == name; });
    // Points into the caller's vector, so it is valid only until that vector changes. Of several
    // attributes with one name, the first counts.
    return found == attributes.end() ? nullptr : &*found;
}

// Whatever id is stored in the asset, the asset's name counts.
ItemId Item::Id() const {
    const std::string_view name = Assets::NameOf(this);
    // Corrects the cached id on reading: an asset named Pistol with the stored id Rifle answers
    // Pistol from then on. Without an asset name, the value of _baseObject is used, or "Unnamed"
    // if that has none.
    if (_id.IsMissing() || _id.Value() != name) {
        _id = ItemId(!name.empty() ? name : _baseObject.Value().value_or("Unnamed"));
    }
    return _id;
}

const Item* ItemsDatabase::Get(const ItemId& id) const {
    // Compares through Id(), so items are found by asset name. The list must hold no nullptr.
    for (const Item* item : Items) {
        if (item->Id() == id) return item;
    }
    return nullptr;
}

}  // namespace game
