#include "game/Features/Crosshair/CrosshairConfig.h"

#include "game/Velmora/Common/Metagame/Core/Ids.h"

namespace game {

DESCRIBE(CrosshairWeaponConfig, WeaponId, Type, NormalSize, MaxExpansionRatio)
DESCRIBE(CrosshairHitConfig, HitColor, DeadScale, Duration)
DESCRIBE(CrosshairConfig, CrosshairWeaponConfigs, CrosshairHitConfigs)

}  // namespace game
