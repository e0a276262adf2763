#include "engine/base/Quaternion.h"

#include <cmath>
#include <glm/geometric.hpp>
#include <glm/gtc/constants.hpp>
#include <glm/gtc/quaternion.hpp>
#include <glm/mat3x3.hpp>
#include <glm/trigonometric.hpp>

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

Quaternion FromEuler(Vector3 degrees) {
    Vector3 half = glm::radians(degrees) * 0.5f;
    Quaternion x(std::cos(half.x), std::sin(half.x), 0, 0);
    Quaternion y(std::cos(half.y), 0, std::sin(half.y), 0);
    Quaternion z(std::cos(half.z), 0, 0, std::sin(half.z));
    return y * x * z;
}

Vector3 ToEuler(Quaternion q) {
    float sine = 2 * (q.w * q.x - q.y * q.z);
    Vector3 angles{0};
    if (std::abs(sine) > 0.99999f) {  // looking straight up or down: only the sum of two turns is known
        angles = {std::copysign(glm::half_pi<float>(), sine), 2 * std::atan2(q.y, q.w), 0};
    } else {
        angles = {std::asin(sine), std::atan2(2 * (q.x * q.z + q.w * q.y), 1 - 2 * (q.x * q.x + q.y * q.y)),
                  std::atan2(2 * (q.x * q.y + q.w * q.z), 1 - 2 * (q.x * q.x + q.z * q.z))};
    }
    angles = glm::degrees(angles);
    for (int i = 0; i < 3; ++i) {
        angles[i] = std::fmod(angles[i] + 720, 360.0f);
    }
    return angles;
}

}  // namespace engine
