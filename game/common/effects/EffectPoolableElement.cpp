/*
 * Scales a pooled effect to a given power and restores its authored timing for reuse.
 */
#include "game/common/effects/EffectPoolableElement.h"

#include "engine/base/Geometry.h"
#include "engine/effects/ParticleSystem.h"

namespace game {

void EffectElementModificator3dSize::SetPower(float power) {
    if (!particleSystem) return;
    // Blends from the authored ranges, not the current size, so repeated calls don't add up: sizes
    // 1 and 3 at power 0.5 give 2. Each range needs two entries, or at() throws.
    particleSystem->StartSizeMin = Lerp(minSizeRange.at(0), minSizeRange.at(1), power);
    particleSystem->StartSizeMax = Lerp(maxSizeRange.at(0), maxSizeRange.at(1), power);
}

void EffectPoolableElement::ResetTo(const AbstractPoolableElement& prefab) {
    AbstractPoolableElement::ResetTo(prefab);
    const auto& source = dynamic_cast<const EffectPoolableElement&>(prefab);
    // Whoever took the element may have changed its lifetime, so the prefab's value is put back.
    lifetime = source.lifetime;
    useRealTime = source.useRealTime;
}

void EffectPoolableElement::SetPower(float power) {
    for (const auto& modificator : modificators) {
        if (modificator != nullptr) modificator->SetPower(power);
    }
}

DESCRIBE(EffectElementModificator, particleSystem)
DESCRIBE_DERIVED(EffectElementModificator3dSize, EffectElementModificator, minSizeRange, maxSizeRange)
DESCRIBE(EffectPoolableElement, lifetime, useRealTime, modificators)

}  // namespace game
