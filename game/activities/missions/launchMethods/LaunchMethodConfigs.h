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
    virtual std::string Name() const = 0;  // shown in authoring tools
};
struct InstantLaunchMissionMethodConfig : ILaunchMissionMethodConfig {
    std::string Name() const override { return "Instant"; }
    DESCRIBED(InstantLaunchMissionMethodConfig)
};
struct ReachPositionLaunchMissionMethodConfig : ILaunchMissionMethodConfig {
    std::string Name() const override { return Format("Reach point {0}", MissionLaunchPointId.Text()); }
    bool NeedsPeace() const { return OnlyInPeace || OnlyWhenFree; }

    MissionPointId MissionLaunchPointId;
    GameObjectAssetId LaunchPointIndicatorViewId;  // the stand at that point
    float MinimalAcceptDistance = 2.5f;            // m
    bool CanAcceptInAnyVehicle = false;
    bool OnlyInPeace = false;   // not while somebody is after him
    bool OnlyWhenFree = false;  // in peace; and during a mission, only after asking him
    HeroAct Act = HeroAct::EnterRing;
    bool OnlyParked = false;  // a parking bay: starts only for drivers who have just arrived
    game::MapIconType MapIconType = game::MapIconType::ReachPoint;

    DESCRIBED(ReachPositionLaunchMissionMethodConfig)
};

}  // namespace game
