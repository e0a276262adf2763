#pragma once
#include "engine/animation/HumanBone.h"
#include "engine/base/AnimationCurve.h"
#include "engine/base/Type.h"
#include "engine/base/Vector.h"
#include "game/units/animator/AnimatorTriggerInfo.h"
#include "game/units/damage/DamageObject.h"

namespace game {
using namespace engine;

/// A leap at a target that ends with a blow.
struct DashConfig {
    bool PlayPrepare = false;
    AnimatorTriggerInfo PrepareAnimation, JumpAnimation;
    AnimationCurve JumpCurve;
    float JumpToTargetOffset = 0;  // m
    Vector2 JumpToTargetOffsetVector{0};
    bool PlayDamageAnimation = true;
    AnimatorTriggerInfo DamageAnimation;
    DamageObject Damage;

    DESCRIBED(DashConfig)
};

/// Where a skill's effect starts.
struct UnitEffectSpawnAnchor {
    bool useWeapon = false;  // instead of the bone
    HumanBone bone = HumanBone::Hips;

    DESCRIBED(UnitEffectSpawnAnchor)
};

}  // namespace game
