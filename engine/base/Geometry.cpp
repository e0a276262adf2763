#include "engine/base/Geometry.h"

#include <algorithm>
#include <cmath>
#include <glm/geometric.hpp>
#include <glm/gtc/quaternion.hpp>

#include "engine/base/Math.h"

namespace engine {
namespace {

constexpr float SameDistanceSquared = 9.9999994e-11f;
constexpr float Shortest = 1e-5f;  // shorter ones have no direction

template <class V> V NormalizedOf(V v) {
    float length = glm::length(v);
    return length > Shortest ? v / length : V{0};
}
template <class V> V ClampedTo(V v, float longest) {
    float squared = glm::dot(v, v);
    return squared > longest * longest ? v * (longest / std::sqrt(squared)) : v;
}
template <class V> V Moved(V current, V target, float step) {
    V gap = target - current;
    float squared = glm::dot(gap, gap);
    if (squared == 0 || (step >= 0 && squared <= step * step)) return target;
    return current + gap * (step / std::sqrt(squared));
}
template <class V> V Closest(V point, V start, V end) {
    V way = end - start;
    float squared = glm::dot(way, way);
    return squared > 0 ? start + way * Clamp01(glm::dot(point - start, way) / squared) : start;
}
template <class V> float AngleOf(V a, V b) {
    float lengths = std::sqrt(glm::dot(a, a) * glm::dot(b, b));
    return lengths < 1e-15f ? 0 : std::acos(Clamp(glm::dot(a, b) / lengths, -1.0f, 1.0f)) * DegreesPerRadian;
}
/// Any direction at a right angle to this one.
Vector3 Across(Vector3 direction) {
    return glm::normalize(glm::cross(direction, std::abs(direction.x) < 0.8f ? Vector3{1, 0, 0} : Vector3{0, 1, 0}));
}
/// Turns one direction towards another; both are of length 1.
Vector3 Turned(Vector3 from, Vector3 to, float radians) {
    Vector3 side = to - from * glm::dot(from, to);
    side = glm::dot(side, side) > 1e-12f ? glm::normalize(side) : Across(from);  // opposite: any way round will do
    return from * std::cos(radians) + side * std::sin(radians);
}

}  // namespace

bool IsSamePlace(Vector2 a, Vector2 b) { return SquaredLength(a - b) < SameDistanceSquared; }
bool IsSamePlace(Vector3 a, Vector3 b) { return SquaredLength(a - b) < SameDistanceSquared; }

float Length(Vector2 v) { return glm::length(v); }
float Length(Vector3 v) { return glm::length(v); }
float SquaredLength(Vector2 v) { return glm::dot(v, v); }
float SquaredLength(Vector3 v) { return glm::dot(v, v); }
float Distance(Vector2 a, Vector2 b) { return glm::length(a - b); }
float Distance(Vector3 a, Vector3 b) { return glm::length(a - b); }
float Dot(Vector2 a, Vector2 b) { return glm::dot(a, b); }
float Dot(Vector3 a, Vector3 b) { return glm::dot(a, b); }
Vector3 Cross(Vector3 a, Vector3 b) { return glm::cross(a, b); }

Vector2 Normalized(Vector2 v) { return NormalizedOf(v); }
Vector3 Normalized(Vector3 v) { return NormalizedOf(v); }
Vector2 ClampLength(Vector2 v, float longest) { return ClampedTo(v, longest); }
Vector3 ClampLength(Vector3 v, float longest) { return ClampedTo(v, longest); }

Vector2 Lerp(Vector2 from, Vector2 to, float share) { return from + (to - from) * Clamp01(share); }
Vector3 Lerp(Vector3 from, Vector3 to, float share) { return from + (to - from) * Clamp01(share); }

Vector3 Slerp(Vector3 from, Vector3 to, float share) {
    float fromLength = glm::length(from), toLength = glm::length(to);
    if (fromLength <= Shortest || toLength <= Shortest) return Lerp(from, to, share);
    float radians = Angle(from, to) / DegreesPerRadian * Clamp01(share);
    return Turned(from / fromLength, to / toLength, radians) * Lerp(fromLength, toLength, share);
}

Vector2 MoveTowards(Vector2 current, Vector2 target, float step) { return Moved(current, target, step); }
Vector3 MoveTowards(Vector3 current, Vector3 target, float step) { return Moved(current, target, step); }

Vector3 RotateTowards(Vector3 current, Vector3 target, float degrees, float stretch) {
    float length = glm::length(current), goal = glm::length(target);
    if (length <= Shortest || goal <= Shortest) return MoveTowards(current, target, stretch);
    float angle = Angle(current, target);
    float turn = Clamp(degrees, angle - 180, angle);  // a negative one turns away, at most to the opposite
    Vector3 direction =
        turn == angle ? target / goal : Turned(current / length, target / goal, turn / DegreesPerRadian);
    return direction * MoveTowards(length, goal, stretch);
}

Vector3 SmoothDamp(Vector3 current, Vector3 target, Vector3& velocity, float smoothTime, float seconds,
                   float maxSpeed) {
    if (seconds <= 0) return current;
    smoothTime = std::max(smoothTime, 0.0001f);
    float stiffness = 2 / smoothTime, x = stiffness * seconds;
    float decay = 1 / (1 + x + 0.48f * x * x + 0.235f * x * x * x);
    Vector3 gap = ClampLength(current - target, std::min(maxSpeed * smoothTime, 1e18f));
    Vector3 goal = current - gap;
    Vector3 push = (velocity + gap * stiffness) * seconds;
    velocity = (velocity - push * stiffness) * decay;
    Vector3 next = goal + (gap + push) * decay;
    if (glm::dot(target - current, next - target) > 0) {  // it never overshoots
        next = target;
        velocity = Vector3{0};
    }
    return next;
}

float Angle(Vector2 a, Vector2 b) { return AngleOf(a, b); }
float Angle(Vector3 a, Vector3 b) { return AngleOf(a, b); }
float SignedAngle(Vector3 from, Vector3 to, Vector3 axis) {
    float angle = Angle(from, to);
    return glm::dot(axis, glm::cross(from, to)) < 0 ? -angle : angle;
}
Vector3 ProjectOnPlane(Vector3 v, Vector3 normal) { return v - Project(v, normal); }
Vector3 Project(Vector3 v, Vector3 onto) {
    float squared = glm::dot(onto, onto);
    return squared > 1e-30f ? onto * (glm::dot(v, onto) / squared) : Vector3{0};
}
Vector2 ClosestPointOnSegment(Vector2 point, Vector2 start, Vector2 end) { return Closest(point, start, end); }
Vector3 ClosestPointOnSegment(Vector3 point, Vector3 start, Vector3 end) { return Closest(point, start, end); }

Vector3 Bezier(Vector3 a, Vector3 b, Vector3 c, Vector3 d, float share) {
    float t = Clamp01(share), s = 1 - t;
    return a * (s * s * s) + b * (3 * s * s * t) + c * (3 * s * t * t) + d * (t * t * t);
}

Quaternion AngleAxis(float degrees, Vector3 axis) {
    axis = Normalized(axis);
    if (axis == Vector3{0}) return {1, 0, 0, 0};
    float half = degrees / DegreesPerRadian / 2;
    axis *= std::sin(half);
    return {std::cos(half), axis.x, axis.y, axis.z};
}

Quaternion FromToRotation(Vector3 from, Vector3 to) {
    from = Normalized(from);
    to = Normalized(to);
    if (from == Vector3{0} || to == Vector3{0}) return {1, 0, 0, 0};
    float dot = glm::dot(from, to);
    if (dot < -0.999999f) return AngleAxis(180, Across(from));
    Vector3 axis = glm::cross(from, to);
    return glm::normalize(Quaternion(1 + dot, axis.x, axis.y, axis.z));
}

float Angle(Quaternion a, Quaternion b) {
    Quaternion turn = glm::conjugate(a) * b;
    return 2 * std::atan2(glm::length(Vector3(turn.x, turn.y, turn.z)), std::abs(turn.w)) * DegreesPerRadian;
}
Quaternion Slerp(Quaternion from, Quaternion to, float share) {
    return glm::normalize(glm::slerp(from, to, Clamp01(share)));
}
Quaternion NormalizedLerp(Quaternion from, Quaternion to, float share) {
    share = Clamp01(share);
    return glm::normalize(from * (1 - share) + to * (glm::dot(from, to) < 0 ? -share : share));
}
Quaternion RotateTowards(Quaternion current, Quaternion target, float degrees) {
    float angle = Angle(current, target);
    return angle <= degrees || angle == 0 ? target : glm::normalize(glm::slerp(current, target, degrees / angle));
}

}  // namespace engine
