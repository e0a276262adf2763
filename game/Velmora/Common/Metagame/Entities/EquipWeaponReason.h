/*
 * Enumerates seven reasons for equipping a weapon, numbered 0 to 6.
 */
#pragma once

namespace game {

enum class EquipWeaponReason {
    WeaponIsOutOfAmmo,
    WeaponIsNotEquippedOnObtainWeapon,
    WeaponBoughtInShop,
    PlayerSelected,
    LeaveCar,
    GaveInMission,
    StartRoosterFight,
};

}  // namespace game
