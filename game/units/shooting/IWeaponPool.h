#pragma once

namespace game {

class TestWeapon;
struct WeaponId;

class IWeaponPool {
public:
    virtual ~IWeaponPool() = default;
    virtual TestWeapon* TryRetrieve(const WeaponId& weaponId) = 0;  // nullptr: there is no such weapon
    virtual void Return(TestWeapon* weapon) = 0;
};

}  // namespace game
