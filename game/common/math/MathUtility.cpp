/*
 * Intersects two endless lines in space, each given by a point and a direction.
 */
#include "game/common/math/MathUtility.h"

#include <cmath>

#include "engine/base/Geometry.h"

namespace game {

bool MathUtility::LinesIntersection(Vector3& intersection, Vector3 linePoint1, Vector3 lineDirection1,
                                    Vector3 linePoint2, Vector3 lineDirection2) {
    constexpr float Tolerance = 0.0001f;
    intersection = Vector3{0};
    Vector3 between = linePoint2 - linePoint1;
    Vector3 across = Cross(lineDirection1, lineDirection2);
    bool isCoplanar = std::abs(Dot(between, across)) < Tolerance;
    // Parallel lines pass the coplanar test too, because across is near zero; it must be ruled out
    // as the divisor below.
    if (!isCoplanar || SquaredLength(across) <= Tolerance) return false;
    // Can be negative, as the lines extend both ways.
    float along = Dot(Cross(between, lineDirection2), across) / SquaredLength(across);
    intersection = linePoint1 + lineDirection1 * along;
    return true;
}

}  // namespace game
