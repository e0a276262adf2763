#include "game/Units/Factory/UnitPoolConfig.h"

#include "game/Units/AI/Configurations/UnitAgentConfig.h"
#include "game/Units/UnitPreset.h"

namespace game {

DESCRIBE(UnitPoolConfig, unitsToPreCreateAmount, skinsToPreCreate, agentsToPreCreate)

}  // namespace game
