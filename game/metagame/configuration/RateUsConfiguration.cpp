/*
 * Answers from the RateUs record, read on each call.
 */
#include "game/metagame/configuration/RateUsConfiguration.h"

#include "game/common/Binding.h"
#include "game/metagame/configuration/data/GameConfig.h"

namespace game {

BINDING(RateUsConfiguration) { builder.BindInterfacesTo<RateUsConfiguration>(); }

// The limit is inclusive: with a ShowLevel of 3, level 2 gives false and level 3 gives true.
bool RateUsConfiguration::ShouldShowAfterLevel(int level) const { return level >= Config().RateUs.ShowLevel; }
float RateUsConfiguration::MinimalTimeBetweenShows() const { return Config().RateUs.MinimalTimeBetweenShows; }

}  // namespace game
