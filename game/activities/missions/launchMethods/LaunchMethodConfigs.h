#pragma once
#include <string>

#include "engine/base/Format.h"
#include "engine/base/Type.h"
#include "game/common/Ids.h"
#include "game/common/MissionPointId.h"
#include "game/ui/map/MapConfig.h"
#include "game/units/player/IHeroRules.h"

namespace game {
using namespace engine;

/// How a player starts a mission.
class ILaunchMissionMethodConfig {
public:
    virtual ~ILaunchMissionMethodConfig() = default;
    virtual std::string Name() const = 0;  // shown by authoring tools
};
struct InstantLaunchMissionMethodConfig : ILaunchMissionMethodConfig {
    std::string Name() const override { return "Instant"; }
    DESCRIBED(InstantLaunchMissionMethodConfig)
};
struct ReachPositionLaunchMissionMethodConfig : ILaunchMissionMethodConfig {
    std::string Name() const override { return Format("Reach point {0}", MissionLaunchPointId.Text()); }

    MissionPointId MissionLaunchPointId;
    GameObjectAssetId LaunchPointIndicatorViewId;  // the marker that is shown there
    float MinimalAcceptDistance = 2.5f;            // m
    bool CanAcceptInAnyVehicle = false;
    bool OnlyWhenFree = false;  // not during a fight, and only after a question during a mission
    HeroAct Act = HeroAct::EnterRing;
    bool OnlyParked = false;  // for a parking space: only a car that has just been parked there counts, not a player on
                              // foot
    game::MapIconType MapIconType = game::MapIconType::ReachPoint;

    DESCRIBED(ReachPositionLaunchMissionMethodConfig)
};

}  // namespace game
