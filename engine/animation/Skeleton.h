#pragma once
#include <array>
#include <string>
#include <string_view>

#include "engine/animation/HumanBone.h"
#include "engine/base/Vector.h"

namespace engine {

/// The measurements of a person standing with his arms hanging; all rotations are zero in that pose.
struct Skeleton {
    std::string Name;
    std::array<Vector3, HumanBoneCount> Offsets{};  // m, from the parent bone; the hips' from the ground
    float AnkleHeight = 0;                          // m, above the sole
    float BallAhead = 0, HeelBehind = 0;            // m, from the ankle: the points a foot rolls about

    float LegLength(int side) const;  // of the whole leg, m; 0 left, 1 right

    /// From content/animation/NAME.skeleton; cached.
    static const Skeleton& Get(std::string_view name);
};

}  // namespace engine
