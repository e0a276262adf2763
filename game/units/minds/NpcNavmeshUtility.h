#pragma once
#include <optional>

#include "engine/base/Vector.h"
#include "engine/navigation/Navigation.h"

namespace game {
using namespace engine;

/// Where NPCs can go.
struct NpcNavmeshUtility {
    /// Somewhere at a distance from..to of the centre; the ground is looked for in that radius.
    static std::optional<Vector3> TryGetRandomPosition(Vector3 center, Vector2 possibleDistance, float sampleRadius,
                                                       NavigationFilter queryFilter);
    static std::optional<Vector3> TryGetRandomWalkablePosition(Vector3 center, Vector2 possibleDistance,
                                                               float sampleRadius);
    static std::optional<Vector3> TryGetPositionOnWalkableSurface(Vector3 sourcePosition, float sampleRadius);
    /// Where the way there ends: nothing may lead up to the place itself, such as the top of a shed.
    static std::optional<Vector3> TryGetEndOfWay(Vector3 from, Vector3 to, float sampleRadius);
    /// Also right before the kerb: walkable ground reaches a little over its edge.
    static bool IsOnRoadway(Vector3 place);
    /// Away from it, first in that direction, then to the sides.
    static std::optional<Vector3> GetFarawayFromCrime(Vector3 crimePosition, Vector3 direction, Vector2 distanceRange,
                                                      float sampleRadius);
};

}  // namespace game
