#pragma once
#include <glm/ext/quaternion_float.hpp>

#include "engine/base/Vector.h"

namespace engine {

using Quaternion = glm::quat;  // w first; not initialised by itself: write Quaternion R{1, 0, 0, 0}; in every class

/// Turns z to `forward` and y as close to `up` as possible. No turn for a zero vector.
Quaternion LookRotation(Vector3 forward, Vector3 up = {0, 1, 0});
/// Turns about z, then x, then y, in degrees.
Quaternion FromEuler(Vector3 degrees);
Vector3 ToEuler(Quaternion rotation);  // each from 0 to below 360

}  // namespace engine
