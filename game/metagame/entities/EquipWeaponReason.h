/*
 * Names the reasons a weapon change can carry, as in ForceWeaponObtainedSignal; a value added to
 * the enum must also be added to the DESCRIBE_ENUM list.
 */
#pragma once
#include "engine/base/Type.h"

namespace game {
using namespace engine;

enum class EquipWeaponReason {
    WeaponIsOutOfAmmo,
    WeaponIsNotEquippedOnObtainWeapon,
    WeaponBoughtInShop,
    PlayerSelected,
    LeaveCar,
    GaveInMission,
    StartRoosterFight,
};
DESCRIBE_ENUM(EquipWeaponReason, WeaponIsOutOfAmmo, WeaponIsNotEquippedOnObtainWeapon, WeaponBoughtInShop,
              PlayerSelected, LeaveCar, GaveInMission, StartRoosterFight)

}  // namespace game
