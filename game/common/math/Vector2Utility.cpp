/*
 * Projects, clamps and interpolates vectors, finds points on rectangles and folds angles.
 * Arguments are taken by value, so the caller's vectors stay unchanged.
 */
#include "game/common/math/Vector2Utility.h"

#include <cmath>
#include <limits>

#include "engine/base/AnimationCurve.h"
#include "engine/base/Geometry.h"
#include "engine/base/Math.h"

namespace game {

Vector2 Vector2Utility::GetClosestPointOnLine(Vector2 point, Vector2 start, Vector2 end) {
    return ClosestPointOnSegment(point, start, end);
}

Vector2 Vector2Utility::ProjectTo(Vector2 vector, Vector2 normal) {
    float squared = Dot(normal, normal);
    if (squared < std::numeric_limits<float>::min()) return Vector2{0};
    // Dividing by the squared length lets normal have any length: (3, 4) onto (2, 0) gives 6 / 4 =
    // 1.5 and so (3, 0).
    return normal * (Dot(vector, normal) / squared);
}

Vector2 Vector2Utility::GetPointOnRect(Vector2 size, float angle) {
    float turn = Repeat(angle, 360);
    float half = Repeat(turn, 180), rest = Repeat(turn, 90);
    // Folds all quarters onto the first. One of x and y is then 1, which puts the point on an
    // edge: for size (4, 2) and 120°, slope is 60, x is 1, y about 0.58 and the point (2, -0.58).
    float slope = half >= 90 ? 90 - rest : rest;  // from the vertical
    float x = slope > 45 ? 1 : std::tan(slope / DegreesPerRadian);
    float y = slope > 45 ? std::tan((90 - slope) / DegreesPerRadian) : 1;
    return {size.x / 2 * (turn < 180 ? x : -x), size.y / 2 * (turn >= 90 && turn < 270 ? -y : y)};
}

Vector2 Vector2Utility::Vector2FromAngle(float radians) { return {std::cos(radians), std::sin(radians)}; }

float Vector2Utility::MathLerp(Vector2 range, float t, const AnimationCurve* curve) {
    return Lerp(range.x, range.y, curve != nullptr ? curve->Evaluate(t) : t);
}

bool Vector2Utility::IsZero(Vector2 v) { return IsSamePlace(v, Vector2{0}); }
bool Vector2Utility::IsZero(Vector3 v) { return IsSamePlace(v, Vector3{0}); }

Vector3 VectorUtility::GetClosestPointOnLine(Vector3 point, Vector3 start, Vector3 end) {
    return ClosestPointOnSegment(point, start, end);
}

bool VectorUtility::IsPointBetween(Vector3 pointToCheck, Vector3 pointA, Vector3 pointB) {
    Vector3 way = pointB - pointA;
    float along = Dot(pointToCheck - pointA, way);
    // The ends themselves don't count, and if both points coincide the result is false.
    return along > 0 && along < SquaredLength(way);
}

Vector3 VectorUtility::ClampMagnitude(Vector3 v, float min, float max) {
    // Comparing squares avoids a root, but requires that min and max aren't negative.
    float squared = SquaredLength(v);
    if (squared < min * min) return Normalized(v) * min;
    return squared > max * max ? Normalized(v) * max : v;
}

Vector3 VectorUtility::NormalizeAngle(Vector3 eulerAngle) {
    for (int i = 0; i < 3; ++i) {
        float& angle = eulerAngle[i];
        // 270 becomes -90, while 180 and -180 stay.
        if (angle > 180) {
            angle -= 360;
        } else if (angle < -180) {
            angle += 360;
        }
    }
    return eulerAngle;
}

}  // namespace game
