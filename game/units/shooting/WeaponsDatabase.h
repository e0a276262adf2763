/*
 * Declares the list of weapons with the objects that belong to each, and the interface for
 * searching it by id. Users hold the interface, while the data fills the struct behind it.
 */
#pragma once
#include <span>
#include <vector>

#include "engine/base/Type.h"
#include "engine/container/Implements.h"
#include "game/common/Ids.h"

namespace engine {
class SceneObject;
}

namespace game {
using namespace engine;

class TestWeapon;

// The pointers are plain, so an entry doesn't own its objects and copying it copies only the
// pointers.
struct WeaponData {
    const SceneObject* Weapon = nullptr;  // its TestWeapon contains the weapon's id
    const SceneObject* Projectile = nullptr;
    const SceneObject* MuzzleFlash = nullptr;

    DESCRIBED(WeaponData)
};

class IWeaponsDatabase {
public:
    virtual ~IWeaponsDatabase() = default;
    virtual std::vector<WeaponId> WeaponSet() const = 0;
    // Points into the list itself: don't keep it across a change to the list.
    virtual const WeaponData* GetConfig(const WeaponId& weaponId) const = 0;  // nullptr: none
    virtual const TestWeapon* GetWeapon(const WeaponId& weaponId) const = 0;  // the template; nullptr: none
    // Can be shorter than the request, so don't match the two by index.
    virtual std::vector<const TestWeapon*> GetWeapons(std::span<const WeaponId> weaponIds) const = 0;
};

struct WeaponsDatabase : IWeaponsDatabase {
    using Implemented = InterfaceList<IWeaponsDatabase>;
    std::vector<WeaponId> WeaponSet() const override;
    const WeaponData* GetConfig(const WeaponId& weaponId) const override;
    const TestWeapon* GetWeapon(const WeaponId& weaponId) const override;
    std::vector<const TestWeapon*> GetWeapons(std::span<const WeaponId> weaponIds) const override;

    std::vector<WeaponData> weapons;

    DESCRIBED(WeaponsDatabase)
};

}  // namespace game
