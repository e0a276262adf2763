#include "engine/animation/Pose.h"

#include <cmath>
#include <glm/ext/quaternion_common.hpp>

namespace engine {

namespace {

// A straight line instead of the arc: the same path, at a speed so similar that nobody sees the difference.
Quaternion Between(const Quaternion& a, const Quaternion& b, float weight) {
    float side = a.w * b.w + a.x * b.x + a.y * b.y + a.z * b.z < 0 ? -weight : weight;
    float rest = 1 - weight;
    float w = a.w * rest + b.w * side, x = a.x * rest + b.x * side, y = a.y * rest + b.y * side,
          z = a.z * rest + b.z * side;
    float scale = 1 / std::sqrt(w * w + x * x + y * y + z * z);
    return Quaternion(w * scale, x * scale, y * scale, z * scale);
}

}  // namespace

void Blend(Pose& pose, const Pose& to, float weight, std::uint32_t joints) {
    if (weight <= 0) return;
    for (int i = 0; i < Pose::JointCount; ++i) {
        if (joints >> i & 1) pose.Turns[i] = Between(pose.Turns[i], to.Turns[i], weight);
    }
    if (joints >> Pose::Hips & 1) pose.HipsAt += (to.HipsAt - pose.HipsAt) * weight;
    for (int foot = 0; foot < 2; ++foot) {
        if (joints >> (Pose::LeftFoot + foot) & 1) pose.FeetAt[foot] += (to.FeetAt[foot] - pose.FeetAt[foot]) * weight;
    }
}

void AddDifference(Pose& pose, const Pose& from, const Pose& to, float weight, std::uint32_t joints) {
    if (weight <= 0) return;
    for (int i = 0; i < Pose::JointCount; ++i) {
        if ((joints >> i & 1) == 0) continue;
        Quaternion difference = glm::conjugate(from.Turns[i]) * to.Turns[i];
        pose.Turns[i] = pose.Turns[i] * Between(Quaternion(1, 0, 0, 0), difference, weight);
    }
    if (joints >> Pose::Hips & 1) pose.HipsAt += (to.HipsAt - from.HipsAt) * weight;
    for (int foot = 0; foot < 2; ++foot) {
        if (joints >> (Pose::LeftFoot + foot) & 1) {
            pose.FeetAt[foot] += (to.FeetAt[foot] - from.FeetAt[foot]) * weight;
        }
    }
}

}  // namespace engine
