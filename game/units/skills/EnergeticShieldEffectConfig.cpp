#include "game/units/skills/EnergeticShieldEffectConfig.h"

#include "engine/render/Material.h"

namespace game {

DESCRIBE(EnergeticShieldEffectConfig, shieldMaterial, reflectiveHighlightMaterial, showVisibilityCurve,
         hideVisibilityCurve, highlightVisibilityCurve, showDuration, hideDuration, highlightDuration,
         minimalVisibility, strengthVisibilityBonus)

}  // namespace game
