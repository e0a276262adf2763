/*
 * Swaps the player's weapons for a given list and back again. Both directions unequip the weapon
 * in hand before the inventory service changes over, so that a weapon from one inventory isn't
 * still held in the other.
 */
#include "game/activities/missions/revertableActions/PlayerTemporaryInventoryWrapper.h"

#include "game/common/AssertUtils.h"
#include "game/units/IUnit.h"
#include "game/units/shooting/IWeaponController.h"
#include "game/units/shooting/inventory/IWeaponInventory.h"

namespace game {

PlayerTemporaryInventoryWrapper::PlayerTemporaryInventoryWrapper(IUnit* player,
                                                                 IWeaponInventoryService* weaponInventoryService,
                                                                 std::vector<WeaponContent> weapons,
                                                                 WeaponId equipWeapon)
    : _player(player),
      _weaponInventoryService(AssertUtils::NotNull(weaponInventoryService, "weaponInventoryService")),
      _weapons(std::move(weapons)),
      _equipWeapon(equipWeapon) {}

void PlayerTemporaryInventoryWrapper::PrepareInventory() {
    IWeaponController* controller = _player->WeaponController();
    controller->UnequipCurrentWeapon();
    _weaponInventoryService.UseTemporaryInventory();
    // The temporary inventory is already in use here; before the switch, these weapons would be
    // obtained while the player's own inventory was in use.
    for (const WeaponContent& weapon : _weapons) controller->ObtainWeapon(weapon.WeaponId, weapon.WeaponAmmo);
    // An id with the value zero skips this, which leaves him with nothing equipped by this method.
    if (_equipWeapon.Value()) controller->Equip(_equipWeapon, EquipWeaponReason::GaveInMission, true);
}

void PlayerTemporaryInventoryWrapper::RestoreInventory() {
    _player->WeaponController()->UnequipCurrentWeapon();
    _weaponInventoryService.UsePersistentInventory();
}

}  // namespace game
