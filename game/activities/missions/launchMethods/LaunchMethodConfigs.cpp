#include "game/activities/missions/launchMethods/LaunchMethodConfigs.h"

namespace game {

DESCRIBE(InstantLaunchMissionMethodConfig)
DESCRIBE(ReachPositionLaunchMissionMethodConfig, MissionLaunchPointId, LaunchPointIndicatorViewId,
         MinimalAcceptDistance, CanAcceptInAnyVehicle, OnlyInPeace, OnlyWhenFree, Act, OnlyParked, MapIconType)

}  // namespace game
