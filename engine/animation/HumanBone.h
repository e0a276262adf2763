#pragma once
#include <cstdint>

namespace engine {

/// The skeleton's 18 bones, in the numbers that the game uses.
enum class HumanBone : std::uint8_t {
    Hips, LeftUpperLeg, RightUpperLeg, LeftLowerLeg, RightLowerLeg, LeftFoot, RightFoot, Spine, Chest, UpperChest, Neck,
    Head, LeftUpperArm, RightUpperArm, LeftLowerArm, RightLowerArm, LeftHand, RightHand
};

}  // namespace engine
