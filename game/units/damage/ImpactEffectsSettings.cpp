/*
 * Chooses the vibration for a hit and plays it at the strength that the curve gives for the
 * damage.
 */
#include "game/units/damage/ImpactEffectsSettings.h"

#include "game/common/haptics/HapticEffectPreset.h"
#include "game/common/haptics/HapticPlayback.h"

namespace game {

DESCRIBE(HapticEffectSettings, DamageAmplitudeCurve, HapticEffectPreset)
DESCRIBE(ImpactEffectsSettings, HapticEffectSettings)

void HapticEffectSettings::Play(const game::HapticEffectPreset* ofHit, float damage) const {
    // A disabled preset on the hit counts as none, so the one from the settings replaces it.
    const game::HapticEffectPreset* preset = ofHit != nullptr && ofHit->IsEnabled ? ofHit : HapticEffectPreset;
    if (preset != nullptr) HapticPlayback::Play(*preset, DamageAmplitudeCurve.Evaluate(damage));
}

}  // namespace game
