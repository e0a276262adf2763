#include "game/GameServices/Mission/LaunchMethods/LaunchMethodConfigs.h"

namespace game {

DESCRIBE(InstantLaunchMissionMethodConfig)
DESCRIBE(ReachPositionLaunchMissionMethodConfig, MissionLaunchPointId, LaunchPointIndicatorViewId,
         MinimalAcceptDistance, CanAcceptInAnyVehicle, MapIconType)

}  // namespace game
