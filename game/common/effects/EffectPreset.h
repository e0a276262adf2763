#pragma once
#include <string>

#include "engine/animation/HumanBone.h"
#include "engine/base/Type.h"
#include "engine/base/Vector.h"
#include "game/common/effects/EffectSelector.h"

namespace game {
using namespace engine;

/// How an effect is shown on its target. What only people have (meshes, bones) is read by their animator.
class EffectPreset {
public:
    EffectSelector Effect;
    float Lifetime = 0;  // s; negative: until it is returned by code
    bool useRealtime = false;
    bool UseUnitMesh = false;  // comes out of the unit's skin
    bool UseCustomMesh = false;
    std::string CustomMeshName;
    bool AttachToBoneRotation = false;     // stays with its target
    bool AttachToBoneTranslation = false;  // stays with its target, and Offset turns with that
    HumanBone Bone = HumanBone::Hips;
    std::string NonHumanoidBone;  // in place of Bone, when it is not empty
    Vector3 Offset{0};
    bool boneRotation = false;
    Vector3 Rotation{0};  // degrees, about the effect's own axes
    bool setScale = false;
    Vector3 Scale{1};
    bool UseLocalParameters = false;  // Offset and Rotation are meant in the bone's space

    DESCRIBED(EffectPreset)
};

}  // namespace game
