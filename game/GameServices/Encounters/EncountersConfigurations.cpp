#include "game/GameServices/Encounters/EncountersConfigurations.h"

#include "game/GameServices/Mission/Configurations/MissionConfig.h"
#include "game/Velmora/Common/Metagame/Core/IContent.h"

namespace game {

DESCRIBE(EncounterDatabaseEntry, Reward, MissionConfig, MissionCenterPointId)
DESCRIBE(EncountersConfigurations, encounters, positions)

}  // namespace game
