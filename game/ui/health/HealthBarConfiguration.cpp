/*
 * Lists the fields of the four health bar settings structs by name for the engine's type
 * descriptions. HealthBarSettings holds a full configuration for each kind of bar, with the
 * opening and low-health settings nested inside it.
 */
#include "game/ui/health/HealthBarConfiguration.h"

namespace game {

DESCRIBE(ShowHealthBarAnimationConfiguration, animationDuration, color, fillHealthPattern, panelScale, scalePattern,
         separatorScale, separatorScalePattern)
DESCRIBE(LowHealthAnimationConfiguration, IsActive, HealthCondition, BlinkDuration, ColorLoop)
DESCRIBE(HealthBarConfiguration, healthPattern, PlayInitializeAnimation, InitializeAnimation, DefaultAlpha,
         TakeHitAlpha, ResetAlphaDuration, ImpactMainDuration, ImpactDelay, ImpactShowDuration, separatorScale,
         separatorScalePattern, healthColor, healthImpactColor, LowHealthAlpha, LowHealthAnimation, DistanceToHide)
DESCRIBE(HealthBarSettings, player, squad, enemy, enemyShield, car, barrel)

}  // namespace game
