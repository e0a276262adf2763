#include "game/Units/TestShooterMechanics/WeaponsDatabase.h"

#include "engine/base/Errors.h"
#include "engine/scene/SceneObject.h"

namespace game {

DESCRIBE(WeaponData, Weapon, Projectile, MuzzleFlash)
DESCRIBE(WeaponsDatabase, weapons)

std::vector<WeaponId> WeaponsDatabase::WeaponSet() const { Unwritten(__func__); }
const WeaponData* WeaponsDatabase::GetConfig(const WeaponId& /*weaponId*/) const { Unwritten(__func__); }
const TestWeapon* WeaponsDatabase::GetWeapon(const WeaponId& /*weaponId*/) const { Unwritten(__func__); }
std::vector<const TestWeapon*> WeaponsDatabase::GetWeapons(std::span<const WeaponId> /*weaponIds*/) const {
    Unwritten(__func__);
}

}  // namespace game
