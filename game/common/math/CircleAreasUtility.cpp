/*
 * Tests rings for overlap and picks random points around them. The search for a shared point first
 * rules out rings that can't meet, then draws points from the second ring until one lies in the
 * first.
 */
#include "game/common/math/CircleAreasUtility.h"

#include "engine/base/Geometry.h"
#include "game/common/random/RandomServiceProvider.h"
#include "game/common/random/RandomUtility.h"

namespace game {

bool CircleAreasUtility::HasIntersection(const Ring& ring1, const Ring& ring2) {
    float distance = Distance(ring1.Center, ring2.Center);
    // Ring1's centre is within ring2's inner radius, so ring1 must reach out to it: with an inner
    // radius of 10 and a distance of 4, an outer radius of 5 is too small, 6 is enough.
    if (ring2.Radius.x >= distance) return ring2.Radius.x <= distance + ring1.Radius.y;
    return distance <= ring2.Radius.y || distance < ring2.Radius.y + ring1.Radius.y;
}

Vector3 CircleAreasUtility::GetRandomPoint(const Ring& ring) {
    Vector2 direction = RandomServiceProvider::GetDefault()->InsideUnitCircle();
    direction *= RandomUtility::GetRandom(ring.Radius);
    return ring.Center + Vector3{direction.x, 0, direction.y};
}

bool CircleAreasUtility::IsPointInRingArea(const Ring& ring, Vector3 point) {
    float distance = Distance(ring.Center, point);
    return distance >= ring.Radius.x && distance <= ring.Radius.y;
}

bool CircleAreasUtility::TryFindRandomPointInIntersectionOfRings(const Ring& ring1, const Ring& ring2, Vector3& point,
                                                                 int iterations) {
    point = Vector3{0};
    if (!HasIntersection(ring1, ring2)) return false;
    for (int i = 0; i < iterations; ++i) {
        Vector3 found = GetRandomPoint(ring2);
        if (!IsPointInRingArea(ring1, found)) continue;
        point = found;
        return true;
    }
    // Also reached when the tries run out, so false doesn't prove that there is no shared point.
    return false;
}

}  // namespace game
