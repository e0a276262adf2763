/*
 * Gives weapons on the ignore list a factor of 1 and the others the configured multiplier.
 */
#include "game/metagame/configuration/WeaponAgainstVehicleConfiguration.h"

#include <algorithm>

#include "game/common/Binding.h"
#include "game/metagame/configuration/data/GameConfig.h"

namespace game {

BINDING(WeaponAgainstVehicleConfiguration) { builder.BindInterfacesTo<WeaponAgainstVehicleConfiguration>(); }

float WeaponAgainstVehicleConfiguration::GetWeaponDamageMultiplier(std::string_view weaponId) const {
    const WeaponAgainstVehicleConfig& config = Config().WeaponAgainstVehicleConfig;
    const auto& ignored = config.IgnoreWeaponList;
    // The id must match exactly, including case; an unknown id gets the multiplier too.
    return std::find(ignored.begin(), ignored.end(), weaponId) != ignored.end() ? 1 : config.DamageMultiplier;
}

}  // namespace game
