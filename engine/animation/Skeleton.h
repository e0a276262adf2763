#pragma once
#include <array>
#include <string>
#include <string_view>

#include "engine/animation/HumanBone.h"
#include "engine/base/Vector.h"

namespace engine {

/// The measures of a person who stands with hanging arms; all rotations are none then.
struct Skeleton {
    std::string Name;
    std::array<Vector3, HumanBoneCount> Offsets{};  // m, from the parent bone; the hips' from the ground
    float AnkleHeight = 0;                          // m, above the sole
    float BallAhead = 0, HeelBehind = 0;            // m, from the ankle: what a foot rolls about

    float LegLength(int side) const;  // of the whole leg, m; 0 left, 1 right

    /// From content/animation/NAME.skeleton; read once and kept.
    static const Skeleton& Get(std::string_view name);
};

}  // namespace engine
