#pragma once
#include "engine/base/AnimationCurve.h"
#include "engine/base/Type.h"

namespace game {
using namespace engine;

struct HapticEffectPreset;

struct HapticEffectSettings {
    /// The more damage, the stronger; uses the hit's own pattern if it has one.
    void Play(const game::HapticEffectPreset* ofHit, float damage) const;

    AnimationCurve DamageAmplitudeCurve;  // maps damage to the strength of the vibration
    const game::HapticEffectPreset* HapticEffectPreset = nullptr;

    DESCRIBED(HapticEffectSettings)
};
struct ImpactEffectsSettings {
    game::HapticEffectSettings HapticEffectSettings;

    DESCRIBED(ImpactEffectsSettings)
};

}  // namespace game
