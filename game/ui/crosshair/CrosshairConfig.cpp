/*
 * Lists the fields of the three crosshair settings structs by name for the engine's type
 * descriptions.
 */
#include "game/ui/crosshair/CrosshairConfig.h"

#include "game/common/Ids.h"

namespace game {

DESCRIBE(CrosshairWeaponConfig, WeaponId, Type, NormalSize, MaxExpansionRatio)
DESCRIBE(CrosshairHitConfig, HitColor, DeadScale, Duration)
DESCRIBE(CrosshairConfig, CrosshairWeaponConfigs, CrosshairHitConfigs)

}  // namespace game
