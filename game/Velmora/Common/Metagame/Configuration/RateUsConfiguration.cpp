/*
 * Decides from the config when the rating prompt may appear.
 */
#include "game/Velmora/Common/Metagame/Configuration/RateUsConfiguration.h"

#include "game/Infrastructure/Installers/Binding.h"
#include "game/Velmora/Common/Metagame/Configuration/Data/GameConfig.h"

namespace game {

BINDING(RateUsConfiguration) { builder.BindInterfacesTo<RateUsConfiguration>(); }

// The threshold is inclusive: with a ShowLevel of 5, level 4 gives false and level 5 gives true.
bool RateUsConfiguration::ShouldShowAfterLevel(int level) const { return level >= Config().RateUs.ShowLevel; }
float RateUsConfiguration::MinimalTimeBetweenShows() const { return Config().RateUs.MinimalTimeBetweenShows; }

}  // namespace game
