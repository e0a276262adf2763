/*
 * Declares the two inventories of the player and the service that stands before them. The base
 * template holds the selection, the events and the logic they share; a derived class supplies the
 * storage through Set(), and its own rules for obtaining and saving. The service forwards each
 * call to its Inventory pointer, which Use redirects together with the event subscriptions.
 * Selections live in the inventories and not in the service, so a switch brings back what was last
 * selected there, unless it has been cleared.
 */
#pragma once
#include <memory>

#include "engine/container/Implements.h"
#include "game/metagame/state/InventoryStates.h"
#include "game/units/shooting/inventory/IWeaponInventory.h"

namespace game {

class IGameStateStorage;

/// The base of the player's two inventories.
template <class Interface> class PlayerWeaponInventory : public Implements<Interface> {
public:
    Event<>& OnInventoryUpdated() override { return _onInventoryUpdated; }
    Event<const WeaponId&>& OnWeaponObtained() override { return _onWeaponObtained; }
    Event<const WeaponId&>& OnWeaponRemoved() override { return _onWeaponRemoved; }
    std::vector<WeaponId> GetObtainedWeapons() const override;
    // Reads 0 when nothing is selected, which looks the same as an empty stock.
    int GetAmmo() const override { return _ammoInventoryState == nullptr ? 0 : _ammoInventoryState->Amount; }
    int GetAmmo(const AmmoId& ammoId) const override;
    // Finds the entry once and keeps it, so later reads and writes skip the search. An unknown id
    // clears the selection; obtaining that ammo later doesn't select it by itself, so this has to
    // be called again.
    void SetAmmo(const AmmoId& ammoId) override { _ammoInventoryState = Find(ammoId); }
    // Select after obtaining: an id that isn't in the set yet leaves no weapon selected.
    void SetWeapon(const WeaponId& weaponId) override { _weaponInventoryState = Find(weaponId); }
    int GetAmmoInWeapon() const override {
        return _weaponInventoryState == nullptr ? 0 : _weaponInventoryState->AmmoInClip;
    }
    int GetAmmoInWeapon(const WeaponId& weaponId) const override;
    // Writes straight into the entry that the set shares, so the set needs no further update. The
    // amount isn't checked against a clip's capacity, and no event is raised.
    void SetAmmoInWeapon(int amount) override {
        if (_weaponInventoryState != nullptr) _weaponInventoryState->AmmoInClip = amount;
    }
    // Replaces the stock of the selected type rather than adding to it; without a selection it
    // does nothing.
    void SetAmmoInInventory(int amount) override {
        if (_ammoInventoryState != nullptr) _ammoInventoryState->Amount = amount;
    }
    void RemoveWeapon(const WeaponId& weaponId) override;

protected:
    // The set that all lookups and changes work on. It is const yet returns a reference that can
    // be changed, as the const Find and the changing methods both use it.
    virtual WeaponInventorySetState& Set() const = 0;
    // Returns the shared entry itself, not a copy, so changes through it reach the set; null if
    // there is none.
    std::shared_ptr<WeaponInventoryState> Find(const WeaponId& weaponId) const;
    std::shared_ptr<AmmoInventoryState> Find(const AmmoId& ammoId) const;
    /// Returns the rounds that didn't fit into a new weapon's clip.
    int AddWeapon(const WeaponId& weaponId, int clipCapacity, int ammoAmount);
    void AddAmmo(const AmmoId& ammoId, int amount);
    void TellObtained(const WeaponId& weaponId);

    // Null until SetWeapon or SetAmmo finds an entry.
    std::shared_ptr<WeaponInventoryState> _weaponInventoryState;  // the selected ones
    std::shared_ptr<AmmoInventoryState> _ammoInventoryState;

private:
    Event<> _onInventoryUpdated;
    Event<const WeaponId&> _onWeaponObtained, _onWeaponRemoved;
};

/// The player's own weapons, kept in the saved game.
class PlayerPersistentWeaponInventory final : public PlayerWeaponInventory<IPersistentWeaponInventory> {
public:
    explicit PlayerPersistentWeaponInventory(IGameStateStorage* gameStateStorage)
        : _gameStateStorage(gameStateStorage) {}
    // Changes the game state in memory; Save has to follow for it to be written.
    void ObtainWeapon(const WeaponId& weaponId, const AmmoId& ammoId, int clipCapacity, int ammoAmount) override;
    void Save() override;

protected:
    WeaponInventorySetState& Set() const override;

private:
    IGameStateStorage* _gameStateStorage;
};

/// Weapons handed out by a mission, which are never saved.
class PlayerTemporaryWeaponInventory final : public PlayerWeaponInventory<ITemporaryWeaponInventory> {
public:
    void ObtainWeapon(const WeaponId& weaponId, const AmmoId& ammoId, int clipCapacity, int ammoAmount) override;
    // Empty on purpose, so the service can save whichever inventory it is leaving without asking
    // which it is.
    void Save() override {}
    void ClearInventory() override;

protected:
    WeaponInventorySetState& Set() const override { return _set; }

private:
    // Mutable because Set() is const but hands it out for changes.
    mutable WeaponInventorySetState _set;
};

/// Whichever of the player's two inventories is in use.
class PlayerWeaponInventoryService final : public Implements<IWeaponInventoryService> {
public:
    PlayerWeaponInventoryService(IPersistentWeaponInventory* persistentWeaponInventory,
                                 ITemporaryWeaponInventory* temporaryWeaponInventory);
    // Raised by both Use...Inventory methods, even if that inventory was in use already, and
    // followed by OnInventoryUpdated.
    Event<>& OnInventoryChanged() override { return _onInventoryChanged; }
    // The service's own event rather than the inventory's, so a subscription outlasts a switch.
    Event<>& OnInventoryUpdated() override { return _onInventoryUpdated; }
    Event<const WeaponId&>& OnWeaponObtained() override { return _onWeaponObtained; }
    Event<const WeaponId&>& OnWeaponRemoved() override { return _onWeaponRemoved; }
    bool IsPersistentUsed() const override { return Inventory == _persistentWeaponInventory; }
    // Gives access to the player's own weapons even while the temporary ones are in use.
    IPersistentWeaponInventory* PersistentInventory() const override { return _persistentWeaponInventory; }
    void UsePersistentInventory() override;
    void UseTemporaryInventory() override;

    std::vector<WeaponId> GetObtainedWeapons() const override { return Inventory->GetObtainedWeapons(); }
    int GetAmmo() const override { return Inventory->GetAmmo(); }
    int GetAmmo(const AmmoId& ammoId) const override { return Inventory->GetAmmo(ammoId); }
    void SetAmmo(const AmmoId& ammoId) override { Inventory->SetAmmo(ammoId); }
    void SetWeapon(const WeaponId& weaponId) override { Inventory->SetWeapon(weaponId); }
    int GetAmmoInWeapon() const override { return Inventory->GetAmmoInWeapon(); }
    int GetAmmoInWeapon(const WeaponId& weaponId) const override { return Inventory->GetAmmoInWeapon(weaponId); }
    void SetAmmoInWeapon(int amount) override { Inventory->SetAmmoInWeapon(amount); }
    void SetAmmoInInventory(int amount) override { Inventory->SetAmmoInInventory(amount); }
    void Save() override { Inventory->Save(); }
    void ObtainWeapon(const WeaponId& weaponId, const AmmoId& ammoId, int clipCapacity, int ammoAmount) override {
        Inventory->ObtainWeapon(weaponId, ammoId, clipCapacity, ammoAmount);
    }
    void RemoveWeapon(const WeaponId& weaponId) override;

private:
    // Redirects calls and events without telling anyone; the callers raise the events.
    void Use(IWeaponInventory* inventory);

    IPersistentWeaponInventory* _persistentWeaponInventory;
    ITemporaryWeaponInventory* _temporaryWeaponInventory;
    // One of the two above, set by the constructor through Use, so the forwarding methods needn't
    // check for null.
    IWeaponInventory* Inventory = nullptr;
    // The subscriptions to the events of the inventory in use, replaced as a whole by Use.
    Subscriptions _repeated;
    Event<> _onInventoryChanged, _onInventoryUpdated;
    Event<const WeaponId&> _onWeaponObtained, _onWeaponRemoved;
};

}  // namespace game
