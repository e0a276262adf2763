#include "game/units/minds/NpcNavmeshUtility.h"

#include <cmath>
#include <glm/trigonometric.hpp>

#include "engine/base/Random.h"
#include "game/common/NavMeshUtility.h"

namespace game {

std::optional<Vector3> NpcNavmeshUtility::TryGetRandomPosition(Vector3 center, Vector2 possibleDistance,
                                                               float sampleRadius, NavigationFilter queryFilter) {
    const Vector2 way = Random::InsideUnitCircle() * Random::In(possibleDistance);
    Vector3 hit{0};
    if (!Navigation::Nearest(center + Vector3{way.x, 0, way.y}, sampleRadius, queryFilter, hit)) return std::nullopt;
    return hit;
}

std::optional<Vector3> NpcNavmeshUtility::TryGetRandomWalkablePosition(Vector3 center, Vector2 possibleDistance,
                                                                       float sampleRadius) {
    const auto found =
        TryGetRandomPosition(center, possibleDistance, sampleRadius, NavMeshUtility::WalkableQueryFilter());
    return found ? std::optional(*found + Vector3{0.1f}) : std::nullopt;
}

std::optional<Vector3> NpcNavmeshUtility::TryGetPositionOnWalkableSurface(Vector3 sourcePosition, float sampleRadius) {
    Vector3 hit{0};
    if (!Navigation::Nearest(sourcePosition, sampleRadius, NavMeshUtility::WalkableQueryFilter(), hit)) {
        return std::nullopt;
    }
    return hit;
}

std::optional<Vector3> NpcNavmeshUtility::GetFarawayFromCrime(Vector3 crimePosition, Vector3 direction,
                                                              Vector2 distanceRange, float sampleRadius) {
    const NavigationFilter filter = NavMeshUtility::WalkableAndRoadQueryFilter();
    for (const float degrees : {0, 45, 315, 90, 270, 135, 225, 180}) {
        const float angle = glm::radians(degrees);
        const Vector3 way{direction.x * std::cos(angle) + direction.z * std::sin(angle), 0,
                          direction.z * std::cos(angle) - direction.x * std::sin(angle)};
        Vector3 hit{0};
        const Vector3 wanted = crimePosition + way * Random::In(distanceRange);
        if (Navigation::Nearest(wanted, sampleRadius, filter, hit)) return hit;
    }
    return TryGetRandomPosition(crimePosition, distanceRange, Random::In(distanceRange), filter);
}

}  // namespace game
