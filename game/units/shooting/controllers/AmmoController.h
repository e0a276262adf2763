#pragma once
#include "engine/base/Lifetime.h"
#include "engine/base/Subscription.h"
#include "game/units/shooting/IAmmoController.h"

namespace game {

class IWeaponController;
class IWeaponInventoryService;
class TestWeapon;

/// Counts rounds as the weapon in hand shoots and reloads.
class AmmoController final : public Lifetime, public IAmmoController {
public:
    AmmoController(IWeaponController* weaponController, IWeaponInventoryService* inventoryService);
    Event<int, int>& OnUpdateAmmo() override { return _onUpdateAmmo; }
    bool HasAmmoInClip() const override { return _currentWeapon != nullptr && AmmoInClip() > 0; }
    bool CanReload() const override;
    bool HasAmmoInInventory() const override { return AmmoInInventory() != 0; }
    int AmmoInInventory() const override;
    void SetAmmoInInventory(int amount) override;
    int AmmoInClip() const override;
    void SetAmmoInClip(int amount) override;
    void Enable() override;
    void Disable() override;
    void Dispose() override;

private:
    void EquipWeapon(TestWeapon* weapon);
    void UnequipWeapon(TestWeapon* weapon);
    void StartReload(float duration);
    void CompleteReload();
    void Shoot();

    IWeaponController* _weaponController;
    IWeaponInventoryService* _inventoryService;
    TestWeapon* _currentWeapon = nullptr;
    Subscription _shots;  // for that weapon
    int _ammoClipCapacity = 0;
    Event<int, int> _onUpdateAmmo;
    Subscriptions _subscriptions;
};

}  // namespace game
