#include "engine/animation/HumanBone.h"

#include <array>

namespace engine {

namespace {

struct Entry {
    std::string_view Name;
    HumanBone Parent;
};
using enum HumanBone;
constexpr std::array<Entry, HumanBoneCount> Bones{{
    {"Hips", Hips},
    {"LeftUpperLeg", Hips},
    {"RightUpperLeg", Hips},
    {"LeftLowerLeg", LeftUpperLeg},
    {"RightLowerLeg", RightUpperLeg},
    {"LeftFoot", LeftLowerLeg},
    {"RightFoot", RightLowerLeg},
    {"Spine", Hips},
    {"Chest", Spine},
    {"UpperChest", Chest},
    {"Neck", UpperChest},
    {"Head", Neck},
    {"LeftUpperArm", UpperChest},
    {"RightUpperArm", UpperChest},
    {"LeftLowerArm", LeftUpperArm},
    {"RightLowerArm", RightUpperArm},
    {"LeftHand", LeftLowerArm},
    {"RightHand", RightLowerArm},
}};

}  // namespace

std::string_view NameOf(HumanBone bone) { return Bones[static_cast<std::size_t>(bone)].Name; }

std::optional<HumanBone> FindHumanBone(std::string_view name) {
    for (int i = 0; i < HumanBoneCount; ++i) {
        if (Bones[i].Name == name) return static_cast<HumanBone>(i);
    }
    return std::nullopt;
}

std::optional<HumanBone> ParentOf(HumanBone bone) {
    if (bone == Hips) return std::nullopt;
    return Bones[static_cast<std::size_t>(bone)].Parent;
}

}  // namespace engine
