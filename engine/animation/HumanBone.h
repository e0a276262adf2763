#pragma once
#include <cstdint>
#include <optional>
#include <string_view>

#include "engine/base/Type.h"

namespace engine {

/// The skeleton's 18 bones, with the game's numbers.
enum class HumanBone : std::uint8_t {
    Hips,
    LeftUpperLeg,
    RightUpperLeg,
    LeftLowerLeg,
    RightLowerLeg,
    LeftFoot,
    RightFoot,
    Spine,
    Chest,
    UpperChest,
    Neck,
    Head,
    LeftUpperArm,
    RightUpperArm,
    LeftLowerArm,
    RightLowerArm,
    LeftHand,
    RightHand
};
DESCRIBE_ENUM(HumanBone, Hips, LeftUpperLeg, RightUpperLeg, LeftLowerLeg, RightLowerLeg, LeftFoot, RightFoot, Spine,
              Chest, UpperChest, Neck, Head, LeftUpperArm, RightUpperArm, LeftLowerArm, RightLowerArm, LeftHand,
              RightHand)
inline constexpr int HumanBoneCount = 18;

std::string_view NameOf(HumanBone bone);  // "Hips": also the name of its object below the animator
std::optional<HumanBone> FindHumanBone(std::string_view name);
std::optional<HumanBone> ParentOf(HumanBone bone);  // none for the hips

/// The end of a limb.
enum class LimbGoal : std::uint8_t { LeftFoot, RightFoot, LeftHand, RightHand };

}  // namespace engine
