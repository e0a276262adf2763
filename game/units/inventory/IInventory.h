/*
 * Contracts for carrying items and for wearing them. A factory builds an inventory from stored
 * data or from a plain list of items, and the inventory exposes its slots, each of which names the
 * item types it is meant for. Items are passed as const pointers throughout, so equipping can't
 * alter them through this interface.
 */
#pragma once
#include <memory>
#include <span>

#include "engine/base/Event.h"
#include "game/units/inventory/InventoryConfigData.h"

namespace game {
using namespace engine;

class Item;
struct InventoryData;

class IInventoryConfiguration {
public:
    virtual ~IInventoryConfiguration() = default;
    virtual const InventoryConfig* GetConfig() const = 0;
};

/// Something that is told when it is put on or taken off.
class IEquipment {
public:
    virtual ~IEquipment() = default;
    virtual const Item* ReferenceItem() const = 0;
    virtual void OnEquip(const Item* item) = 0;
    virtual void OnUnequip(const Item* item) = 0;
};

class IEquipmentSlot {
public:
    virtual ~IEquipmentSlot() = default;
    virtual Event<const Item*>& OnEquip() = 0;
    virtual Event<const Item*>& OnUnequip() = 0;
    virtual std::span<const ItemType> AvailableTypes() const = 0;
    virtual bool IsEquipped() const = 0;
    // May refuse, which only the result tells, so check it before treating the item as worn.
    virtual bool TryEquip(const Item* item) = 0;
    virtual void Unequip(const Item* item) = 0;
};

class IInventory {
public:
    virtual ~IInventory() = default;
    // A view and not a copy: don't keep it across AddItem or RemoveItem, which may move the
    // storage behind it.
    virtual std::span<const Item* const> Items() const = 0;
    virtual std::span<IEquipmentSlot* const> Slots() const = 0;
    virtual void AddItem(const Item* item) = 0;
    virtual void RemoveItem(const Item* item) = 0;
    virtual bool TryEquip(const Item* item, IEquipmentSlot* slot) = 0;
};

class IInventoryFactory {
public:
    virtual ~IInventoryFactory() = default;
    virtual std::shared_ptr<IInventory> Build(const InventoryData& data) = 0;
    virtual std::shared_ptr<IInventory> Build(std::span<const Item* const> items) = 0;
};

}  // namespace game
