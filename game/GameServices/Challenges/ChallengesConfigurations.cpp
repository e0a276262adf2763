#include "game/GameServices/Challenges/ChallengesConfigurations.h"

namespace game {

DESCRIBE(ChallengesConfigurations, challenges, positions)

}  // namespace game
