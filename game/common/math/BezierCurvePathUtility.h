#pragma once
#include "engine/base/Vector.h"

namespace game {
using namespace engine;

/// Cubic curves from p0 to p3; p1 and p2 pull the curve towards them.
struct BezierCurvePathUtility {
    static Vector3 CalculatePathPoint(Vector3 p0, Vector3 p1, Vector3 p2, Vector3 p3, float t);
    /// m, approximated by this many straight pieces; 0 for fewer than two.
    static float GetPathLength(int pointCount, Vector3 p0, Vector3 p1, Vector3 p2, Vector3 p3);
};

}  // namespace game
