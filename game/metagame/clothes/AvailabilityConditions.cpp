#include "game/metagame/clothes/AvailabilityConditions.h"

namespace game {

DESCRIBE(AvailableByDefaultCondition)
DESCRIBE(AvailableByOfferCondition)
DESCRIBE(LocatedOnLocationCondition)
DESCRIBE(MissionCompleteConditions)

}  // namespace game
