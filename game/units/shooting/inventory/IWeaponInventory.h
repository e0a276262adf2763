/*
 * Sets out what an inventory of weapons and ammo offers, whether its contents last or not. Callers
 * select a weapon and an ammo type first; the overloads without an id then work on that selection.
 * The service has the same interface as the inventories, so callers can use it without knowing
 * which of them is active.
 */
#pragma once
#include <vector>

#include "engine/base/Event.h"
#include "game/common/Ids.h"

namespace game {
using namespace engine;

struct AmmoId;

class IWeaponInventory {
public:
    virtual ~IWeaponInventory() = default;
    virtual Event<>& OnInventoryUpdated() = 0;
    virtual Event<const WeaponId&>& OnWeaponObtained() = 0;
    virtual Event<const WeaponId&>& OnWeaponRemoved() = 0;
    virtual std::vector<WeaponId> GetObtainedWeapons() const = 0;  // in the order they were obtained
    virtual int GetAmmo() const = 0;                               // in stock, of the selected type
    // Works for any type, selected or not.
    virtual int GetAmmo(const AmmoId& ammoId) const = 0;
    virtual void SetAmmo(const AmmoId& ammoId) = 0;        // selects it
    virtual void SetWeapon(const WeaponId& weaponId) = 0;  // selects it
    virtual int GetAmmoInWeapon() const = 0;               // in the selected weapon's clip
    virtual int GetAmmoInWeapon(const WeaponId& weaponId) const = 0;
    virtual void SetAmmoInWeapon(int amount) = 0;
    virtual void SetAmmoInInventory(int amount) = 0;
    virtual void Save() = 0;
    // ammoAmount covers the clip and the stock together: a new weapon's clip is filled from it
    // first.
    virtual void ObtainWeapon(const WeaponId& weaponId, const AmmoId& ammoId, int clipCapacity, int ammoAmount) = 0;
    virtual void RemoveWeapon(const WeaponId& weaponId) = 0;
};
class IPersistentWeaponInventory : public IWeaponInventory {};
class ITemporaryWeaponInventory : public IWeaponInventory {
public:
    virtual void ClearInventory() = 0;
};
class IWeaponInventoryService : public IWeaponInventory {
public:
    // Listeners should read weapons, ammo and selection again, as each inventory has its own.
    virtual Event<>& OnInventoryChanged() = 0;  // switched to the other one
    virtual bool IsPersistentUsed() const = 0;
    virtual IPersistentWeaponInventory* PersistentInventory() const = 0;
    virtual void UsePersistentInventory() = 0;
    virtual void UseTemporaryInventory() = 0;
};

}  // namespace game
