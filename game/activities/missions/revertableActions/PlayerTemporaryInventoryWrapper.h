/*
 * Holds what is needed to swap a player's weapons for a while: PrepareInventory comes first, and
 * RestoreInventory undoes it.
 */
#pragma once
#include <vector>

#include "engine/base/Ref.h"
#include "game/metagame/core/Contents.h"

namespace game {
using namespace engine;

class IUnit;
class IWeaponInventoryService;

/// Temporarily replaces the player's own weapons.
class PlayerTemporaryInventoryWrapper {
public:
    PlayerTemporaryInventoryWrapper(IUnit* player, IWeaponInventoryService* weaponInventoryService,
                                    std::vector<WeaponContent> weapons, WeaponId equipWeapon);  // missing: bare hands
    void PrepareInventory();
    void RestoreInventory();

private:
    Ref<IUnit> _player;
    // Not owned, and checked for null in the constructor; the service must outlive this object.
    IWeaponInventoryService& _weaponInventoryService;
    std::vector<WeaponContent> _weapons;
    WeaponId _equipWeapon;
};

}  // namespace game
