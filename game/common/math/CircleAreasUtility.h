#pragma once
#include "engine/base/Vector.h"

namespace game {
using namespace engine;

struct Ring {
    Vector3 Center{0};
    Vector2 Radius{0};  // inner, outer
};

struct CircleAreasUtility {
    static bool HasIntersection(const Ring& ring1, const Ring& ring2);
    /// Near the ring; may also be inside the inner radius.
    static Vector3 GetRandomPoint(const Ring& ring);
    static bool IsPointInRingArea(const Ring& ring, Vector3 point);
    static bool TryFindRandomPointInIntersectionOfRings(const Ring& ring1, const Ring& ring2, Vector3& point,
                                                        int iterations);
};

}  // namespace game
