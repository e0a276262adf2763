/*
 * Describes the configuration type to the engine, with membersShownAmount as its listed field.
 */
#include "game/activities/scores/LeaderboardViewConfiguration.h"

namespace game {

DESCRIBE(LeaderboardViewConfiguration, membersShownAmount)

}  // namespace game
