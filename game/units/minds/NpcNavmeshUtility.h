#pragma once
#include <optional>

#include "engine/base/Vector.h"
#include "engine/navigation/Navigation.h"

namespace game {
using namespace engine;

/// Finds places that NPCs can walk to.
struct NpcNavmeshUtility {
    /// Somewhere within this range of distances from the centre; the nearest ground must be within the radius.
    static std::optional<Vector3> TryGetRandomPosition(Vector3 center, Vector2 possibleDistance, float sampleRadius,
                                                       NavigationFilter queryFilter);
    static std::optional<Vector3> TryGetRandomWalkablePosition(Vector3 center, Vector2 possibleDistance,
                                                               float sampleRadius);
    static std::optional<Vector3> TryGetPositionOnWalkableSurface(Vector3 sourcePosition, float sampleRadius);
    /// Where a path towards the place ends: nothing may lead to the place itself, such as the top of a shed.
    static std::optional<Vector3> TryGetEndOfWay(Vector3 from, Vector3 to, float sampleRadius);
    /// True even just in front of the kerb, as walkable ground reaches slightly over its edge.
    static bool IsOnRoadway(Vector3 place);
    /// Away from the crime: first tries this direction, then the sides.
    static std::optional<Vector3> GetFarawayFromCrime(Vector3 crimePosition, Vector3 direction, Vector2 distanceRange,
                                                      float sampleRadius);
};

}  // namespace game
