#pragma once
#include "engine/base/Vector.h"

namespace game {
using namespace engine;

struct MathUtility {
    /// False, and zero, when they are parallel or pass each other.
    static bool LinesIntersection(Vector3& intersection, Vector3 linePoint1, Vector3 lineDirection1, Vector3 linePoint2,
                                  Vector3 lineDirection2);
};

}  // namespace game
