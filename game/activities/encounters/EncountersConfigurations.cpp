/*
 * Describes the fields of both configuration structs, with the types that their header only
 * declares included in full.
 */
#include "game/activities/encounters/EncountersConfigurations.h"

#include "game/activities/missions/configurations/MissionConfig.h"
#include "game/metagame/core/IContent.h"

namespace game {

DESCRIBE(EncounterDatabaseEntry, Reward, MissionConfig, MissionCenterPointId)
DESCRIBE(EncountersConfigurations, encounters, positions)

}  // namespace game
