/*
 * Evaluates cubic curves and approximates their length by adding up straight pieces between
 * samples.
 */
#include "game/common/math/BezierCurvePathUtility.h"

#include "engine/base/Geometry.h"

namespace game {

Vector3 BezierCurvePathUtility::CalculatePathPoint(Vector3 p0, Vector3 p1, Vector3 p2, Vector3 p3, float t) {
    return Bezier(p0, p1, p2, p3, t);
}

float BezierCurvePathUtility::GetPathLength(int pointCount, Vector3 p0, Vector3 p1, Vector3 p2, Vector3 p3) {
    if (pointCount < 2) return 0;
    float length = 0;
    Vector3 last = p0;
    for (int i = 1; i <= pointCount; ++i) {
        // With 4 pieces, t is 0.25, 0.5, 0.75 and 1, so the last piece ends at p3. The pieces cut
        // corners, so the sum tends to be too short.
        const Vector3 next = Bezier(p0, p1, p2, p3, static_cast<float>(i) / static_cast<float>(pointCount));
        length += Distance(last, next);
        last = next;
    }
    return length;
}

}  // namespace game
