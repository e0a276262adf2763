/*
 * Answers questions about the weapons listed in the data. The id isn't stored beside an entry but
 * read from the TestWeapon on its weapon object, so each lookup walks the list and asks the
 * objects.
 */
#include "game/units/shooting/WeaponsDatabase.h"

#include <algorithm>

#include "engine/scene/SceneObject.h"
#include "game/units/shooting/weapon/TestWeapon.h"

namespace game {

DESCRIBE(WeaponData, Weapon, Projectile, MuzzleFlash)
DESCRIBE(WeaponsDatabase, weapons)

namespace {

// Needs an entry whose Weapon is set and has a TestWeapon; neither is checked.
const TestWeapon& WeaponOf(const WeaponData& data) { return *data.Weapon->Get<TestWeapon>(); }

}  // namespace

std::vector<WeaponId> WeaponsDatabase::WeaponSet() const {
    std::vector<WeaponId> ids;
    for (const WeaponData& data : weapons) ids.push_back(WeaponOf(data).Id());
    return ids;
}
const WeaponData* WeaponsDatabase::GetConfig(const WeaponId& weaponId) const {
    for (const WeaponData& data : weapons) {
        // If two entries share an id, the first wins.
        if (WeaponOf(data).Id() == weaponId) return &data;
    }
    return nullptr;
}
const TestWeapon* WeaponsDatabase::GetWeapon(const WeaponId& weaponId) const {
    const WeaponData* data = GetConfig(weaponId);
    return data == nullptr ? nullptr : &WeaponOf(*data);
}
std::vector<const TestWeapon*> WeaponsDatabase::GetWeapons(std::span<const WeaponId> weaponIds) const {
    std::vector<const TestWeapon*> found;
    for (const WeaponData& data : weapons) {
        const TestWeapon& weapon = WeaponOf(data);
        // The result follows the order of the database, not of the request. Unknown ids are
        // skipped, and an id requested twice doesn't add its weapon twice.
        if (std::find(weaponIds.begin(), weaponIds.end(), weapon.Id()) != weaponIds.end()) found.push_back(&weapon);
    }
    return found;
}

}  // namespace game
