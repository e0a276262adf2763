#pragma once
#include "engine/base/Quaternion.h"
#include "engine/base/Vector.h"

namespace engine {

// Vectors and rotations. Shares are limited to 0..1, angles are in degrees. `==` compares vectors exactly, part by
// part.

inline constexpr float Pi = 3.14159265f, DegreesPerRadian = 180 / Pi;

/// The same place apart from rounding: less than a hundredth of a millimetre away. Never true for infinite ones.
bool IsSamePlace(Vector2 a, Vector2 b);
bool IsSamePlace(Vector3 a, Vector3 b);

float Length(Vector2 v);
float Length(Vector3 v);
float SquaredLength(Vector2 v);
float SquaredLength(Vector3 v);
float Distance(Vector2 a, Vector2 b);
float Distance(Vector3 a, Vector3 b);
float Dot(Vector2 a, Vector2 b);
float Dot(Vector3 a, Vector3 b);
Vector3 Cross(Vector3 a, Vector3 b);

/// Of length 1; zero if it is too short to have a direction.
Vector2 Normalized(Vector2 v);
Vector3 Normalized(Vector3 v);
inline Vector3 Flat(Vector3 v) { return {v.x, 0, v.z}; }   // its part along the ground
inline Vector2 OnGround(Vector3 v) { return {v.x, v.z}; }  // the same, as seen on a map
Vector2 ClampLength(Vector2 v, float longest);
Vector3 ClampLength(Vector3 v, float longest);

Vector2 Lerp(Vector2 from, Vector2 to, float share);
Vector3 Lerp(Vector3 from, Vector3 to, float share);
/// Turns and stretches evenly; a straight line when one of them is zero.
Vector3 Slerp(Vector3 from, Vector3 to, float share);
/// Ends exactly on the target.
Vector2 MoveTowards(Vector2 current, Vector2 target, float step);
Vector3 MoveTowards(Vector3 current, Vector3 target, float step);
/// Turns by at most this many degrees and changes its length by at most `stretch`.
Vector3 RotateTowards(Vector3 current, Vector3 target, float degrees, float stretch);
/// Follows a target like a critically damped spring that takes about `smoothTime` seconds. The velocity is its memory.
Vector3 SmoothDamp(Vector3 current, Vector3 target, Vector3& velocity, float smoothTime, float seconds,
                   float maxSpeed = 1e30f);

/// 0 to 180; 0 if one of them has no direction.
float Angle(Vector2 a, Vector2 b);
float Angle(Vector3 a, Vector3 b);
/// -180 to 180: positive from z to x about the up axis, to the right.
float SignedAngle(Vector3 from, Vector3 to, Vector3 axis = {0, 1, 0});
Vector3 ProjectOnPlane(Vector3 v, Vector3 normal);  // unchanged for a zero normal
Vector3 Project(Vector3 v, Vector3 onto);           // zero for a zero direction
Vector2 ClosestPointOnSegment(Vector2 point, Vector2 start, Vector2 end);
Vector3 ClosestPointOnSegment(Vector3 point, Vector3 start, Vector3 end);
/// A cubic curve that leaves a towards b and reaches d from c.
Vector3 Bezier(Vector3 a, Vector3 b, Vector3 c, Vector3 d, float share);

/// A turn about an axis; none for a zero axis.
Quaternion AngleAxis(float degrees, Vector3 axis);
/// The shortest turn that brings one direction to the other.
Quaternion FromToRotation(Vector3 from, Vector3 to);
float Angle(Quaternion a, Quaternion b);
Quaternion Slerp(Quaternion from, Quaternion to, float share);
Quaternion NormalizedLerp(Quaternion from, Quaternion to, float share);  // quicker, but its speed isn't even
Quaternion RotateTowards(Quaternion current, Quaternion target, float degrees);

}  // namespace engine
