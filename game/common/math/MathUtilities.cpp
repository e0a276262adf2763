/*
 * Eases between values, computes points and normals of ellipses and measures distances to segments
 * and lines. Endless lines in 2D and 3D share one template; the horizontal variant drops the
 * height and uses the line's equation instead.
 */
#include "game/common/math/MathUtilities.h"

#include <cmath>

#include "engine/base/Geometry.h"
#include "engine/base/Math.h"

namespace game {
namespace {

constexpr float QuarterTurn = Pi / 2;
constexpr float ShortestLine = 1e-5f;

template <class V> float DistanceToEndlessLine(V point, V start, V end) {
    V way = end - start;
    float length = Length(way);
    // Start and end practically coincide, so there is no direction to divide out; the distance to
    // start stands in.
    if (length <= ShortestLine) return Distance(point, start);
    way /= length;
    // For (3, 4) and a line from (0, 0) to (10, 0), the projection is 3, the foot (3, 0) and the
    // distance 4.
    return Distance(point, start + way * Dot(point - start, way));
}

}  // namespace

// Halfway, Sinerp has covered about 0.71 of the way, Coserp 0.29 and CoSinLerp 0.5.
float MathUtilities::Sinerp(float start, float end, float t) { return Lerp(start, end, std::sin(t * QuarterTurn)); }
float MathUtilities::Coserp(float start, float end, float t) { return Lerp(start, end, 1 - std::cos(t * QuarterTurn)); }
float MathUtilities::CoSinLerp(float start, float end, float t) { return Lerp(start, end, t * t * (3 - 2 * t)); }

Vector3 MathUtilities::GetEllipsePoint(float radiusX, float radiusY, float angle) {
    float radians = angle / DegreesPerRadian;
    return {std::sin(radians) * radiusX, std::cos(radians) * radiusY, 0};
}

Vector2 MathUtilities::GetEllipseNormal(Vector2 radius, Vector2 closePointOfEllipse) {
    // This is the gradient (x / rx², y / ry²) times rx · ry, which keeps its direction; neither
    // radius may be 0.
    return Normalized(
        Vector2{closePointOfEllipse.x * radius.y / radius.x, closePointOfEllipse.y * radius.x / radius.y});
}

float MathUtilities::InverseLerp(float max, float med, float min, float value) {
    // For min 0, med 2 and max 10, the value 6 gives 0.5 + 0.5 · 0.5 = 0.75. The engine's function
    // needs its namespace because this method hides it.
    if (value >= med) return 0.5f + 0.5f * engine::InverseLerp(med, max, value);
    return 0.5f * engine::InverseLerp(min, med, value);
}

Vector2 MathUtilities::Perpendicular(Vector2 vector, bool clockwise) {
    return clockwise ? Vector2{vector.y, -vector.x} : Vector2{-vector.y, vector.x};
}

float MathUtilities::GetDistanceToSegment(Vector2 point, Vector2 segmentStart, Vector2 segmentEnd) {
    return Distance(point, ClosestPointOnSegment(point, segmentStart, segmentEnd));
}
float MathUtilities::GetDistanceToSegment(Vector3 point, Vector3 segmentStart, Vector3 segmentEnd) {
    return Distance(point, ClosestPointOnSegment(point, segmentStart, segmentEnd));
}
float MathUtilities::GetDistanceToLine(Vector2 point, Vector2 lineStart, Vector2 lineEnd) {
    return DistanceToEndlessLine(point, lineStart, lineEnd);
}
float MathUtilities::GetDistanceToLine(Vector3 point, Vector3 lineStart, Vector3 lineEnd) {
    return DistanceToEndlessLine(point, lineStart, lineEnd);
}
float MathUtilities::GetDistanceToHorizontalLine(Vector3 point, Vector3 start, Vector3 end) {
    float a = end.z - start.z, b = start.x - end.x;
    // (a, b) is perpendicular to the line, and the last argument makes start satisfy the equation.
    return DistanceToLine(point.x, point.z, a, b, -(a * start.x + b * start.z));
}
float MathUtilities::DistanceToLine(float x0, float y0, float a, float b, float c) {
    return std::abs(a * x0 + b * y0 + c) / std::sqrt(a * a + b * b);
}

}  // namespace game
