#include "game/Features/ScoreBoard/LeaderboardViewConfiguration.h"

namespace game {

DESCRIBE(LeaderboardViewConfiguration, membersShownAmount)

}  // namespace game
