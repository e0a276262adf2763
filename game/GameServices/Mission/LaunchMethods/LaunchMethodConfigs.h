#pragma once
#include "engine/base/Type.h"
#include "game/Features/Map/MapConfig.h"
#include "game/GameServices/Mission/MissionPointId.h"
#include "game/Velmora/Common/Metagame/Core/Ids.h"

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
    float MinimalAcceptDistance = 2.5f;            // metres
    bool CanAcceptInAnyVehicle = false;
    game::MapIconType MapIconType = game::MapIconType::ReachPoint;

    DESCRIBED(ReachPositionLaunchMissionMethodConfig)
};

}  // namespace game
