#include "game/Velmora/Common/Metagame/Configuration/Data/UnitInventory/AvailabilityConditions.h"

namespace game {

DESCRIBE(AvailableByDefaultCondition)
DESCRIBE(AvailableByOfferCondition)
DESCRIBE(LocatedOnLocationCondition)
DESCRIBE(MissionCompleteConditions)

}  // namespace game
