/*
 * Publishes the squad settings of the game config, one value per getter, without caching or
 * adjusting them.
 */
#include "game/Velmora/Common/Metagame/Configuration/HeroSquadConfiguration.h"

#include "game/Infrastructure/Installers/Binding.h"
#include "game/Velmora/Common/Metagame/Configuration/Data/GameConfig.h"

namespace game {

BINDING(HeroSquadConfiguration) { builder.BindInterfacesTo<HeroSquadConfiguration>(); }

int HeroSquadConfiguration::MembersAmountLimit() const { return Config().SquadConfig.MembersAmountLimit; }
// The value comes from the AttackPowerIncomeScale field, whose name differs from the getter's.
float HeroSquadConfiguration::AttackPowerScale() const { return Config().SquadConfig.AttackPowerIncomeScale; }
const std::string& HeroSquadConfiguration::ChangeEffect() const { return Config().SquadConfig.ChangeEffect; }
// Hands out the config's own list, so the reference depends on the config staying alive.
const std::vector<std::string>& HeroSquadConfiguration::AvailableToInterruptFamilies() const {
    return Config().SquadConfig.AvailableToInterruptFamilies;
}

}  // namespace game
