#pragma once
#include <glm/ext/quaternion_float.hpp>

namespace engine {

using Quaternion = glm::quat;  // w first; it has no start value: write Quaternion R{1, 0, 0, 0}; in every class

}  // namespace engine
