#pragma once
#include <glm/vec2.hpp>
#include <glm/vec3.hpp>

namespace engine {

using Vector2 = glm::vec2;
/// x right, y up, z forward; metres. Not initialised by itself: write Vector3 P{0}; in every class.
using Vector3 = glm::vec3;

}  // namespace engine
