#include "engine/base/Quaternion.h"

#include <cmath>
#include <glm/geometric.hpp>
#include <glm/gtc/quaternion.hpp>
#include <glm/mat3x3.hpp>

namespace engine {

Quaternion LookRotation(Vector3 forward, Vector3 up) {
    float length = glm::length(forward);
    if (length < 1e-12f) return {1, 0, 0, 0};
    forward /= length;
    Vector3 right = glm::cross(up, forward);
    if (glm::dot(right, right) < 1e-10f) {  // it looks along `up`
        Vector3 other = std::abs(forward.z) < 0.9f ? Vector3{0, 0, 1} : Vector3{0, -1, 0};
        right = glm::cross(other, forward);
    }
    right = glm::normalize(right);
    return glm::quat_cast(glm::mat3(right, glm::cross(forward, right), forward));
}

}  // namespace engine
