#include "game/activities/safehouse/SafeHouseConfig.h"

namespace game {

DESCRIBE(TeleportTriggerConfig, LaunchConfig, DestinationPositionId, IsDestinationInSafeHouse)
DESCRIBE(NpcTriggerConfig, LaunchConfig, TriggerBehaviour)
DESCRIBE(SafeHouseConfig, SafeHouseSceneId, TeleportConfigs, Points, StartGameSafeHousePositionId,
         SafeHouseTeleportPointId, CityTeleportPointId, NpcTriggerConfigs)

}  // namespace game
