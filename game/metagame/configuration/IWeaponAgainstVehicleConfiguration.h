/*
 * Gives the damage factor of a weapon against vehicles, by its id.
 */
#pragma once
#include <string_view>

namespace game {

class IWeaponAgainstVehicleConfiguration {
public:
    virtual ~IWeaponAgainstVehicleConfiguration() = default;
    virtual float GetWeaponDamageMultiplier(std::string_view weaponId) const = 0;
};

}  // namespace game
