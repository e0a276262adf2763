#pragma once
#include <vector>

#include "engine/base/Type.h"
#include "engine/container/Implements.h"
#include "game/activities/missions/launchMethods/LaunchMethodConfigs.h"
#include "game/common/Ids.h"
#include "game/common/MissionPointId.h"
#include "game/common/MissionPoints.h"

namespace game {
using namespace engine;

enum class NpcTriggerBehaviour { None, OpenWeaponShop, OpenClothesShop };
DESCRIBE_ENUM(NpcTriggerBehaviour, None, OpenWeaponShop, OpenClothesShop)
enum class SafeHouseEnterReason { ButtonPressed, ZoneEntered, GameLoaded };
DESCRIBE_ENUM(SafeHouseEnterReason, ButtonPressed, ZoneEntered, GameLoaded)
enum class SafeHouseExitReason { ButtonPressed, ZoneEntered };
DESCRIBE_ENUM(SafeHouseExitReason, ButtonPressed, ZoneEntered)

/// A zone that moves the player between the city and the safe house.
struct TeleportTriggerConfig {
    ReachPositionLaunchMissionMethodConfig LaunchConfig;
    MissionPointId DestinationPositionId;
    bool IsDestinationInSafeHouse = false;

    DESCRIBED(TeleportTriggerConfig)
};
struct NpcTriggerConfig {
    ReachPositionLaunchMissionMethodConfig LaunchConfig;
    NpcTriggerBehaviour TriggerBehaviour = NpcTriggerBehaviour::None;

    DESCRIBED(NpcTriggerConfig)
};

struct SafeHouseConfig : IMissionPointSetProvider {
    using Implemented = InterfaceList<IMissionPointSetProvider>;
    const MissionPositionsSetConfig& GetAllPositions() const override { return Points; }

    SceneId SafeHouseSceneId;
    std::vector<TeleportTriggerConfig> TeleportConfigs;
    MissionPositionsSetConfig Points;
    MissionPointId StartGameSafeHousePositionId;  // used when entering by the button or loading the game
    MissionPointId SafeHouseTeleportPointId;      // its place on the map
    MissionPointId CityTeleportPointId;           // used when leaving by the button
    std::vector<NpcTriggerConfig> NpcTriggerConfigs;

    DESCRIBED(SafeHouseConfig)
};

}  // namespace game
