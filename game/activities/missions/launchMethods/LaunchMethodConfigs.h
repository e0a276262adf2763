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
    virtual std::string Name() const = 0;  // what authoring tools show of it
};
struct InstantLaunchMissionMethodConfig : ILaunchMissionMethodConfig {
    std::string Name() const override { return "Instant"; }
    DESCRIBED(InstantLaunchMissionMethodConfig)
};
struct ReachPositionLaunchMissionMethodConfig : ILaunchMissionMethodConfig {
    std::string Name() const override { return Format("Reach point {0}", MissionLaunchPointId.Text()); }

    MissionPointId MissionLaunchPointId;
    GameObjectAssetId LaunchPointIndicatorViewId;  // the stand shown there
    float MinimalAcceptDistance = 2.5f;            // m
    bool CanAcceptInAnyVehicle = false;
    bool OnlyWhenFree = false;  // nobody is taken out of a fight, nor, without a question, out of a mission
    HeroAct Act = HeroAct::EnterRing;
    bool OnlyParked = false;  // a bay: nobody on foot, nor anyone who gets into a car that is there already
    game::MapIconType MapIconType = game::MapIconType::ReachPoint;

    DESCRIBED(ReachPositionLaunchMissionMethodConfig)
};

}  // namespace game
