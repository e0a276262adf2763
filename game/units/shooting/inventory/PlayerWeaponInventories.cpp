/*
 * Keeps the player's weapons and ammo in a saved and a temporary set, and lets a service pass
 * calls to whichever is in use. Lookups go through Find, which searches the set that Set()
 * supplies, so both inventories share the same code. Obtaining a weapon fills its clip first, puts
 * the rest in stock and then raises the events. The service repeats the events of the inventory in
 * use, so its listeners needn't subscribe again after a switch.
 */
#include "game/units/shooting/inventory/PlayerWeaponInventories.h"

#include <algorithm>

#include "game/common/Binding.h"
#include "game/metagame/services/IGameStateStorage.h"
#include "game/metagame/state/GameState.h"

namespace game {

BINDING(PlayerPersistentWeaponInventory) {
    builder.Bind<IPersistentWeaponInventory, PlayerPersistentWeaponInventory>();
}
BINDING(PlayerTemporaryWeaponInventory) { builder.Bind<ITemporaryWeaponInventory, PlayerTemporaryWeaponInventory>(); }
BINDING(PlayerWeaponInventoryService) { builder.Bind<IWeaponInventoryService, PlayerWeaponInventoryService>(); }

// The template's bodies stand in this file, so another Interface has to be instantiated here too,
// or its calls won't link.
template <class Interface> std::vector<WeaponId> PlayerWeaponInventory<Interface>::GetObtainedWeapons() const {
    std::vector<WeaponId> weapons;
    for (const auto& weapon : Set().WeaponStateSet) weapons.push_back(weapon->WeaponId);
    return weapons;
}
template <class Interface>
std::shared_ptr<WeaponInventoryState> PlayerWeaponInventory<Interface>::Find(const WeaponId& weaponId) const {
    for (const auto& weapon : Set().WeaponStateSet) {
        if (weapon->WeaponId == weaponId) return weapon;
    }
    return nullptr;
}
template <class Interface>
std::shared_ptr<AmmoInventoryState> PlayerWeaponInventory<Interface>::Find(const AmmoId& ammoId) const {
    for (const auto& ammo : Set().AmmoStateSet) {
        if (ammo->AmmoId == ammoId) return ammo;
    }
    return nullptr;
}
template <class Interface> int PlayerWeaponInventory<Interface>::GetAmmo(const AmmoId& ammoId) const {
    const auto ammo = Find(ammoId);
    return ammo == nullptr ? 0 : ammo->Amount;
}
template <class Interface> int PlayerWeaponInventory<Interface>::GetAmmoInWeapon(const WeaponId& weaponId) const {
    const auto weapon = Find(weaponId);
    return weapon == nullptr ? 0 : weapon->AmmoInClip;
}
// 40 rounds for a new weapon with a clip of 30 put 30 in the clip and return 10; with 20 rounds
// all go in and 0 is returned. A weapon already owned keeps its clip as it is, and all the rounds
// come back for the stock.
template <class Interface>
int PlayerWeaponInventory<Interface>::AddWeapon(const WeaponId& weaponId, int clipCapacity, int ammoAmount) {
    if (Find(weaponId) != nullptr) return ammoAmount;
    const int inClip = std::min(ammoAmount, clipCapacity);
    Set().WeaponStateSet.push_back(std::make_shared<WeaponInventoryState>(weaponId, inClip));
    return ammoAmount - inClip;
}
template <class Interface> void PlayerWeaponInventory<Interface>::AddAmmo(const AmmoId& ammoId, int amount) {
    if (const auto ammo = Find(ammoId)) {
        ammo->Amount += amount;
    } else {
        Set().AmmoStateSet.push_back(std::make_shared<AmmoInventoryState>(ammoId, amount));
    }
}
// Called last by both kinds of ObtainWeapon, when clip and stock are filled, so listeners read the
// new counts. A weapon already owned is announced again.
template <class Interface> void PlayerWeaponInventory<Interface>::TellObtained(const WeaponId& weaponId) {
    _onWeaponObtained(weaponId);
    _onInventoryUpdated();
}
template <class Interface> void PlayerWeaponInventory<Interface>::RemoveWeapon(const WeaponId& weaponId) {
    const WeaponId removed = weaponId;  // a copy, as it may belong to the entry
    // Find yields the entry's own pointer, which erase looks for in the set. For an unknown id it
    // yields null, nothing matches and no event is raised. The ammo stays in stock.
    if (std::erase(Set().WeaponStateSet, Find(removed)) == 0) return;
    _onWeaponRemoved(removed);
    _onInventoryUpdated();
}

void PlayerPersistentWeaponInventory::ObtainWeapon(const WeaponId& weaponId, const AmmoId& ammoId, int clipCapacity,
                                                   int ammoAmount) {
    // Even a remainder of 0 creates a stock entry, which SetAmmo can then find.
    AddAmmo(ammoId, AddWeapon(weaponId, clipCapacity, ammoAmount));
    TellObtained(weaponId);
}
void PlayerPersistentWeaponInventory::Save() { _gameStateStorage->Save(); }
// Asks the storage on each call instead of keeping a reference, so lookups use the game state it
// holds now.
WeaponInventorySetState& PlayerPersistentWeaponInventory::Set() const {
    return _gameStateStorage->Get()->WeaponInventorySet;
}

void PlayerTemporaryWeaponInventory::ObtainWeapon(const WeaponId& weaponId, const AmmoId& ammoId, int clipCapacity,
                                                  int ammoAmount) {
    // Has to be asked before AddWeapon, after which the weapon would be found in either case.
    const bool isKnown = Find(weaponId) != nullptr;
    const int rest = AddWeapon(weaponId, clipCapacity, ammoAmount);
    // A new weapon whose rounds all fit adds no stock entry: with a clip of 30, 20 rounds add
    // none, 40 add 10.
    if (isKnown || rest > 0) AddAmmo(ammoId, rest);
    TellObtained(weaponId);
}
void PlayerTemporaryWeaponInventory::ClearInventory() {
    _set = {};
    // The selections share ownership of their entries, so without this they would keep the cleared
    // ones alive and go on reporting their counts.
    _weaponInventoryState = nullptr;
    _ammoInventoryState = nullptr;
}

PlayerWeaponInventoryService::PlayerWeaponInventoryService(IPersistentWeaponInventory* persistentWeaponInventory,
                                                           ITemporaryWeaponInventory* temporaryWeaponInventory)
    : _persistentWeaponInventory(persistentWeaponInventory), _temporaryWeaponInventory(temporaryWeaponInventory) {
    Use(_persistentWeaponInventory);
}
void PlayerWeaponInventoryService::Use(IWeaponInventory* inventory) {
    // Comes first, so that the inventory left behind is no longer repeated, and the one in use
    // isn't repeated twice.
    _repeated.Clear();
    Inventory = inventory;
    _repeated.Add(inventory->OnInventoryUpdated().Subscribe({this, [this] { _onInventoryUpdated(); }}));
    _repeated.Add(
        inventory->OnWeaponObtained().Subscribe({this, [this](const WeaponId& id) { _onWeaponObtained(id); }}));
    _repeated.Add(inventory->OnWeaponRemoved().Subscribe({this, [this](const WeaponId& id) { _onWeaponRemoved(id); }}));
}
void PlayerWeaponInventoryService::UsePersistentInventory() {
    // Asked before Use, while Inventory still tells which one is being left.
    if (!IsPersistentUsed()) _temporaryWeaponInventory->ClearInventory();
    Inventory->Save();
    Use(_persistentWeaponInventory);
    _onInventoryChanged();
    _onInventoryUpdated();
}
void PlayerWeaponInventoryService::UseTemporaryInventory() {
    // Has to precede Use: this writes the player's own weapons, whereas afterwards Inventory would
    // be the temporary one, whose Save does nothing.
    Inventory->Save();
    Use(_temporaryWeaponInventory);
    // Raised once Inventory has been replaced, so listeners read from the new one.
    _onInventoryChanged();
    _onInventoryUpdated();
}
void PlayerWeaponInventoryService::RemoveWeapon(const WeaponId& weaponId) {
    Inventory->RemoveWeapon(weaponId);
    _onInventoryUpdated();
}

}  // namespace game
