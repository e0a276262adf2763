#pragma once
#include <vector>

#include "engine/base/Color.h"
#include "engine/base/Type.h"
#include "engine/base/Vector.h"
#include "engine/ui/Sprite.h"

namespace game {
using namespace engine;

/// The numbers are stored in data; None isn't 0.
enum class MapIconType {
    Enemy = 0,
    ReachPoint = 1,
    Delivery = 2,
    ChaseCar = 3,
    Encounter = 4,
    PlayerMarker = 5,
    Search = 6,
    Outpost = 7,
    Challenge = 8,
    ShootingRange = 9,
    RoosterFight = 10,
    Tornado = 11,
    Racing = 12,
    Bowling = 13,
    ArenaCrown = 14,
    Clown = 15,
    Dance = 16,
    UniqueChallenge = 17,
    None = 18,
    SafeHouse = 19,
    NightButterfly = 20,
    OwnCar = 21,
};
DESCRIBE_ENUM(MapIconType, Enemy, ReachPoint, Delivery, ChaseCar, Encounter, PlayerMarker, Search, Outpost, Challenge,
              ShootingRange, RoosterFight, Tornado, Racing, Bowling, ArenaCrown, Clown, Dance, UniqueChallenge, None,
              SafeHouse, NightButterfly, OwnCar)
enum class MapIconBehaviour {
    Default,         // cut off at the map's edge
    StickToBorder,   // kept on the edge if it is outside
    AppearOnBorder,  // shown only inside
};
DESCRIBE_ENUM(MapIconBehaviour, Default, StickToBorder, AppearOnBorder)
enum class MapAreaType { Default, Danger, OutpostUnderAttack };
DESCRIBE_ENUM(MapAreaType, Default, Danger, OutpostUnderAttack)

struct MapIconConfig {
    MapIconType Type = MapIconType::Enemy;
    Sprite Icon;
    engine::Color Color{0, 0, 0, 0};
    Vector2 Size{55};  // map units
    MapIconBehaviour Behaviour = MapIconBehaviour::Default;

    DESCRIBED(MapIconConfig)
};
struct MapAreaConfig {
    MapAreaType Type = MapAreaType::Default;
    Sprite Icon;
    engine::Color Color{0, 0, 0, 0};

    DESCRIBED(MapAreaConfig)
};

struct MapConfig {
    Vector2 MapOriginOffset{0};  // x and z of the world where the picture starts
    float HalfMapHeight = 0;     // half of what the picture covers, in metres
    float GameMenuMapScale = 0;
    float DefaultMinimapScale = 0;
    float InCarMinimapScale = 0;
    float MapScaleChangeDuration = 0;  // s
    std::vector<MapIconConfig> Icons;
    std::vector<MapAreaConfig> AreaConfigSet;
    Color MissionMarkerPathColor;
    Color PlayerMarkerPathColor;
    float PlayerMarkerDeactivateDistance = 0;  // m; closer than this, the marker counts as reached

    DESCRIBED(MapConfig)
};

}  // namespace game
