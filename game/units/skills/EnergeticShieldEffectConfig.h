#pragma once
#include "engine/base/AnimationCurve.h"
#include "engine/base/Type.h"

namespace engine {
class Material;
}

namespace game {
using namespace engine;

/// How an energy shield appears, looks and disappears. The stronger it is, the more visible.
struct EnergeticShieldEffectConfig {
    float Visibility(float strength) const { return minimalVisibility + strengthVisibilityBonus * strength; }

    const Material* shieldMaterial = nullptr;
    const Material* reflectiveHighlightMaterial = nullptr;  // flashes over it on each hit
    AnimationCurve showVisibilityCurve;                     // over the share of showDuration
    AnimationCurve hideVisibilityCurve;
    AnimationCurve highlightVisibilityCurve;
    float showDuration = 0;                // s
    float hideDuration = 0;                // s
    float highlightDuration = 0;           // s
    float minimalVisibility = 0.6f;        // 0 to 1
    float strengthVisibilityBonus = 0.2f;  // at full strength

    DESCRIBED(EnergeticShieldEffectConfig)
};

}  // namespace game
