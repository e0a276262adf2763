/*
 * Describes the haptic settings, and the impact settings that hold them.
 */
#include "game/Units/CoreUnit/Damage/ImpactEffectsSettings.h"

#include "game/DefaultUtils/HapticPlayback/HapticEffectPreset.h"

namespace game {

DESCRIBE(HapticEffectSettings, DamageAmplitudeCurve, HapticEffectPreset)
DESCRIBE(ImpactEffectsSettings, HapticEffectSettings)

}  // namespace game
