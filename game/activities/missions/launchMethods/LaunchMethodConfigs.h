#pragma once
#include "engine/base/Type.h"
#include "game/common/Ids.h"
#include "game/common/MissionPointId.h"
#include "game/ui/map/MapConfig.h"

namespace game {
using namespace engine;

/// How a player starts a mission.
class ILaunchMissionMethodConfig {
public:
    virtual ~ILaunchMissionMethodConfig() = default;
};
struct InstantLaunchMissionMethodConfig : ILaunchMissionMethodConfig {
    DESCRIBED(InstantLaunchMissionMethodConfig)
};
struct ReachPositionLaunchMissionMethodConfig : ILaunchMissionMethodConfig {
    MissionPointId MissionLaunchPointId;
    GameObjectAssetId LaunchPointIndicatorViewId;  // the stand shown there
    float MinimalAcceptDistance = 2.5f;            // m
    bool CanAcceptInAnyVehicle = false;
    game::MapIconType MapIconType = game::MapIconType::ReachPoint;

    DESCRIBED(ReachPositionLaunchMissionMethodConfig)
};

}  // namespace game
