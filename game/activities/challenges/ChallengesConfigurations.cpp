#include "game/activities/challenges/ChallengesConfigurations.h"

namespace game {

DESCRIBE(ChallengesConfigurations, challenges, positions)

}  // namespace game
