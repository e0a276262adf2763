/*
 * Declares the squad settings that are read from the game config.
 */
#pragma once
#include "engine/container/Implements.h"
#include "game/metagame/configuration/ConfigurationReader.h"
#include "game/metagame/heroes/IHeroSquadConfiguration.h"

namespace game {

class HeroSquadConfiguration final : public Implements<IHeroSquadConfiguration>, ConfigurationReader {
public:
    explicit HeroSquadConfiguration(IGameConfigProvider* gameConfigProvider)
        : ConfigurationReader(gameConfigProvider) {}

    int MembersAmountLimit() const override;
    float AttackPowerScale() const override;
    // This and the list below are references into the config, so code that needs them for longer
    // than the config lives must copy them.
    const std::string& ChangeEffect() const override;
    const std::vector<std::string>& AvailableToInterruptFamilies() const override;
};

}  // namespace game
