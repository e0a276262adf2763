#include "engine/animation/Limb.h"

#include <algorithm>
#include <cmath>
#include <glm/geometric.hpp>

namespace engine {

namespace {

Vector3 Direction(Vector3 v) {
    float length = glm::length(v);
    return length > 1e-5f ? v / length : Vector3{0};
}

}  // namespace

Vector3 PlaceJoint(Vector3 root, Vector3 target, float upperLength, float lowerLength, Vector3 bend) {
    Vector3 along = Direction(target - root);
    float farthest = (upperLength + lowerLength) * 0.999f, nearest = std::abs(upperLength - lowerLength) * 1.001f;
    float distance = std::max(std::min(glm::length(target - root), farthest), std::max(nearest, 1e-4f));
    float foot = (upperLength * upperLength + distance * distance - lowerLength * lowerLength) * 0.5f / distance;
    float height = std::sqrt(std::max(0.0f, upperLength * upperLength - foot * foot));
    return root + along * foot + Direction(glm::cross(along, glm::cross(bend, along))) * height;
}

Quaternion TurnBetween(Vector3 from, Vector3 to) {
    from = Direction(from);
    to = Direction(to);
    float cosine = glm::dot(from, to);
    if (cosine < -0.99999f) {  // half a turn, about anything upright to it
        Vector3 axis = glm::cross(from, std::abs(from.x) < 0.9f ? Vector3(1, 0, 0) : Vector3(0, 1, 0));
        axis = Direction(axis);
        return Quaternion(0, axis.x, axis.y, axis.z);
    }
    Vector3 axis = glm::cross(from, to);
    float w = 1 + cosine;
    float scale = 1 / std::sqrt(w * w + glm::dot(axis, axis));
    return Quaternion(w * scale, axis.x * scale, axis.y * scale, axis.z * scale);
}

}  // namespace engine
