#pragma once
#include "engine/base/AnimationCurve.h"
#include "engine/base/Type.h"

namespace game {
using namespace engine;

struct HapticEffectPreset;

struct HapticEffectSettings {
    /// As strongly as the damage asks for; the hit's own pattern where it has one.
    void Play(const game::HapticEffectPreset* ofHit, float damage) const;

    AnimationCurve DamageAmplitudeCurve;  // from the damage to how strongly the device shakes
    const game::HapticEffectPreset* HapticEffectPreset = nullptr;

    DESCRIBED(HapticEffectSettings)
};
struct ImpactEffectsSettings {
    game::HapticEffectSettings HapticEffectSettings;

    DESCRIBED(ImpactEffectsSettings)
};

}  // namespace game
