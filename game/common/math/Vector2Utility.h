#pragma once
#include "engine/base/Geometry.h"

namespace engine {
struct AnimationCurve;
}

namespace game {
using namespace engine;

/// Vectors in a plane, and ranges from x to y.
struct Vector2Utility {
    static Vector2 GetClosestPointOnLine(Vector2 point, Vector2 start, Vector2 end);  // never beyond the ends
    static float Min(Vector2 v) { return v.x < v.y ? v.x : v.y; }
    static float Max(Vector2 v) { return v.x > v.y ? v.x : v.y; }
    static Vector3 ToVector3(Vector2 v) { return {v.x, 0, v.y}; }
    static Vector2 ToHorizontalVector2(Vector3 v) { return OnGround(v); }
    static Vector3 SetYAxis(Vector3 v, float y) { return {v.x, y, v.z}; }
    static Vector2 ProjectTo(Vector2 vector, Vector2 normal);
    /// On the border of a rectangle of this size, centred on the origin. 0° is the middle of its top edge, 45° its
    /// corner.
    static Vector2 GetPointOnRect(Vector2 size, float angle);
    static Vector2 Vector2FromAngle(float radians);

    static bool IsBetween(Vector2 range, float value) { return Min(range) <= value && value <= Max(range); }
    static bool IsBetween(float value, Vector2 range) { return IsBetween(range, value); }
    static float MedianPosition(Vector2 range) { return (range.x + range.y) / 2; }
    static float RangeDelta(Vector2 range) { return range.y - range.x; }
    static float MathLerp(Vector2 range, float t, const AnimationCurve* curve = nullptr);
    static bool IsZero(Vector2 v);
    static bool IsZero(Vector3 v);
};

struct VectorUtility {
    static Vector3 GetClosestPointOnLine(Vector3 point, Vector3 start, Vector3 end);   // alongside the line from A to B
    static bool IsPointBetween(Vector3 pointToCheck, Vector3 pointA, Vector3 pointB);  // beside the line from A to B
    static Vector3 ClampMagnitude(Vector3 v, float min, float max);
    static Vector3 NormalizeAngle(Vector3 eulerAngle);  // by at most one full turn, to -180..180
};

}  // namespace game
