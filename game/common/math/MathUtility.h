#pragma once
#include "engine/base/Vector.h"

namespace game {
using namespace engine;

struct MathUtility {
    /// False, with a zero result, if the lines are parallel or don't meet.
    static bool LinesIntersection(Vector3& intersection, Vector3 linePoint1, Vector3 lineDirection1, Vector3 linePoint2,
                                  Vector3 lineDirection2);
};

}  // namespace game
