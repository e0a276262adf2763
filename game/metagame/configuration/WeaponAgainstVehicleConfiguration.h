/*
 * Answers IWeaponAgainstVehicleConfiguration from the game configuration. There is one multiplier
 * for all weapons that aren't exempt, not one for each weapon, and the class adds no state.
 */
#pragma once
#include "engine/container/Implements.h"
#include "game/metagame/configuration/ConfigurationReader.h"
#include "game/metagame/configuration/IWeaponAgainstVehicleConfiguration.h"

namespace game {

class WeaponAgainstVehicleConfiguration final : public Implements<IWeaponAgainstVehicleConfiguration>,
                                                ConfigurationReader {
public:
    explicit WeaponAgainstVehicleConfiguration(IGameConfigProvider* gameConfigProvider)
        : ConfigurationReader(gameConfigProvider) {}

    float GetWeaponDamageMultiplier(std::string_view weaponId) const override;
};

}  // namespace game
