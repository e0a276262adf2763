#pragma once
#include "engine/base/Vector.h"

namespace game {
using namespace engine;

/// Angles are in degrees.
struct MathUtilities {
    static constexpr float Sqr(float v) { return v * v; }
    static constexpr bool IsNegative(float v) { return v < 0; }
    static constexpr bool IsPositive(float v) { return v > 0; }

    static float Sinerp(float start, float end, float t);     // ends slowly
    static float Coserp(float start, float end, float t);     // starts slowly
    static float CoSinLerp(float start, float end, float t);  // both

    static Vector3 GetEllipsePoint(float radiusX, float radiusY, float angle);  // 0 is the top; clockwise
    static Vector2 GetEllipseNormal(Vector2 radius, Vector2 closePointOfEllipse);
    /// Maps min, med, max to 0, 0.5, 1.
    static float InverseLerp(float max, float med, float min, float value);
    static Vector2 Perpendicular(Vector2 vector, bool clockwise);

    static float GetDistanceToSegment(Vector2 point, Vector2 segmentStart, Vector2 segmentEnd);
    static float GetDistanceToSegment(Vector3 point, Vector3 segmentStart, Vector3 segmentEnd);
    static float GetDistanceToLine(Vector2 point, Vector2 lineStart, Vector2 lineEnd);  // the infinite line
    static float GetDistanceToLine(Vector3 point, Vector3 lineStart, Vector3 lineEnd);
    static float GetDistanceToHorizontalLine(Vector3 point, Vector3 start, Vector3 end);  // ignores heights
    static float DistanceToLine(float x0, float y0, float a, float b, float c);           // to a·x + b·y + c = 0
};

}  // namespace game
