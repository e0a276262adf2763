#pragma once
#include <string>

#include "engine/animation/HumanBone.h"
#include "engine/base/Type.h"
#include "engine/base/Vector.h"
#include "game/common/effects/EffectSelector.h"

namespace game {
using namespace engine;

/// How an effect appears on its target. Settings that only suit people (meshes, bones) are read by their animator.
class EffectPreset {
public:
    EffectSelector Effect;
    float Lifetime = 0;  // s; negative: until it is returned by code
    bool useRealtime = false;
    bool UseUnitMesh = false;  // the effect comes from the unit's skin
    bool UseCustomMesh = false;
    std::string CustomMeshName;
    bool AttachToBoneRotation = false;     // keeps following its target
    bool AttachToBoneTranslation = false;  // keeps following its target; Offset turns with it
    HumanBone Bone = HumanBone::Hips;
    std::string NonHumanoidBone;  // used instead of Bone if not empty
    Vector3 Offset{0};
    bool boneRotation = false;
    Vector3 Rotation{0};  // degrees, about the effect's own axes
    bool setScale = false;
    Vector3 Scale{1};
    bool UseLocalParameters = false;  // Offset and Rotation are relative to the bone

    DESCRIBED(EffectPreset)
};

}  // namespace game
