#include "game/units/shooting/controllers/AmmoController.h"

#include <algorithm>

#include "game/units/shooting/IWeaponController.h"
#include "game/units/shooting/inventory/IWeaponInventory.h"
#include "game/units/shooting/weapon/TestWeapon.h"

namespace game {

AmmoController::AmmoController(IWeaponController* weaponController, IWeaponInventoryService* inventoryService)
    : _weaponController(weaponController), _inventoryService(inventoryService) {
    _subscriptions.Add(_weaponController->OnEquipWeapon().Subscribe({this, &AmmoController::EquipWeapon}));
    _subscriptions.Add(_weaponController->OnUnequipWeapon().Subscribe({this, &AmmoController::UnequipWeapon}));
    _subscriptions.Add(_weaponController->OnCompleteReload().Subscribe({this, &AmmoController::CompleteReload}));
    _subscriptions.Add(_weaponController->OnStartReload().Subscribe({this, &AmmoController::StartReload}));
}
void AmmoController::Dispose() { _subscriptions.Clear(); }
void AmmoController::Enable() { EquipWeapon(_weaponController->CurrentActiveWeapon()); }
void AmmoController::Disable() { UnequipWeapon(_weaponController->CurrentActiveWeapon()); }

bool AmmoController::CanReload() const {
    return _currentWeapon != nullptr && AmmoInClip() < _ammoClipCapacity && HasAmmoInInventory();
}
int AmmoController::AmmoInInventory() const { return _inventoryService->GetAmmo(); }
void AmmoController::SetAmmoInInventory(int amount) {
    _inventoryService->SetAmmoInInventory(amount);
    _onUpdateAmmo(AmmoInClip(), AmmoInInventory());
}
int AmmoController::AmmoInClip() const { return _inventoryService->GetAmmoInWeapon(); }
void AmmoController::SetAmmoInClip(int amount) {
    _inventoryService->SetAmmoInWeapon(amount);
    _onUpdateAmmo(AmmoInClip(), AmmoInInventory());
}

void AmmoController::EquipWeapon(TestWeapon* weapon) {
    if (weapon == nullptr) return;
    _currentWeapon = weapon;
    _shots = weapon->OnShoot().Subscribe({this, &AmmoController::Shoot});
    _inventoryService->SetWeapon(weapon->Id());
    _inventoryService->SetAmmo(AmmoId(weapon->ammoId));
    _ammoClipCapacity = weapon->ammoClipCapacity;
    _onUpdateAmmo(AmmoInClip(), AmmoInInventory());
}
void AmmoController::UnequipWeapon(TestWeapon* weapon) {
    if (weapon == nullptr) return;
    _shots.End();
    _currentWeapon = nullptr;
}
void AmmoController::Shoot() { SetAmmoInClip(AmmoInClip() - 1); }
void AmmoController::StartReload(float) { _inventoryService->Save(); }
void AmmoController::CompleteReload() {
    const int moved = std::min(AmmoInInventory(), _ammoClipCapacity - AmmoInClip());
    SetAmmoInInventory(AmmoInInventory() - moved);
    SetAmmoInClip(AmmoInClip() + moved);
    _inventoryService->Save();
}

}  // namespace game
