/*
 * Declares the config-backed lookup of a weapon's damage multiplier against vehicles.
 */
#pragma once
#include "engine/container/Implements.h"
#include "game/Velmora/Common/Metagame/Configuration/ConfigurationReader.h"
#include "game/Velmora/Common/Metagame/Configuration/IWeaponAgainstVehicleConfiguration.h"

namespace game {

class WeaponAgainstVehicleConfiguration final : public Implements<IWeaponAgainstVehicleConfiguration>,
                                                ConfigurationReader {
public:
    explicit WeaponAgainstVehicleConfiguration(IGameConfigProvider* gameConfigProvider)
        : ConfigurationReader(gameConfigProvider) {}

    // The id is a non-owning view, so the caller must keep its text alive during the call.
    float GetWeaponDamageMultiplier(std::string_view weaponId) const override;
};

}  // namespace game
