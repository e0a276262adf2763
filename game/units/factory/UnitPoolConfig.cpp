/*
 * Registers the three pre-creation fields under their own names; a new field belongs here too.
 */
#include "game/units/factory/UnitPoolConfig.h"

#include "game/units/UnitPreset.h"
#include "game/units/minds/configurations/UnitAgentConfig.h"

namespace game {

DESCRIBE(UnitPoolConfig, unitsToPreCreateAmount, skinsToPreCreate, agentsToPreCreate)

}  // namespace game
