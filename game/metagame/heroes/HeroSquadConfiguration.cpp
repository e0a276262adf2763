/*
 * Answers each question about the squad's settings directly from the game config and keeps no
 * copies of its own.
 */
#include "game/metagame/heroes/HeroSquadConfiguration.h"

#include "game/common/Binding.h"
#include "game/metagame/configuration/data/GameConfig.h"

namespace game {

BINDING(HeroSquadConfiguration) { builder.BindInterfacesTo<HeroSquadConfiguration>(); }

int HeroSquadConfiguration::MembersAmountLimit() const { return Config().SquadConfig.MembersAmountLimit; }
// The setting has a longer name in the config, AttackPowerIncomeScale; the value is passed on
// unchanged.
float HeroSquadConfiguration::AttackPowerScale() const { return Config().SquadConfig.AttackPowerIncomeScale; }
const std::string& HeroSquadConfiguration::ChangeEffect() const { return Config().SquadConfig.ChangeEffect; }
const std::vector<std::string>& HeroSquadConfiguration::AvailableToInterruptFamilies() const {
    return Config().SquadConfig.AvailableToInterruptFamilies;
}

}  // namespace game
