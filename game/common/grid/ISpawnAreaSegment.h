#pragma once
#include "engine/base/Type.h"
#include "engine/base/Vector.h"

namespace game {
using namespace engine;

class NavigationWaypoint;

/// A part of a grid cell where something may appear; each kind has its own class.
class ISpawnAreaSegment {
public:
    virtual ~ISpawnAreaSegment() = default;
};
/// For people: a place on walkable ground.
struct NpcNavmeshSpawnAreaSegment : ISpawnAreaSegment {
    Vector3 SquareCenter{0};
    float Radius = 0;  // m

    DESCRIBED(NpcNavmeshSpawnAreaSegment)
};
/// For cars: a piece of a lane.
struct CarSpawnAreaSegment : ISpawnAreaSegment {
    int RoadIndex = 0;
    int Lane = 0;
    bool ForwardDirection = false;
    Vector2 SpawnSegment{0};  // from and to, metres along the road

    DESCRIBED(CarSpawnAreaSegment)
};

/// For footpaths: a link between two waypoints that passes through the cell.
struct NavigationAreaSegment : ISpawnAreaSegment {
    NavigationWaypoint* Waypoint1 = nullptr;
    NavigationWaypoint* Waypoint2 = nullptr;
};

}  // namespace game
