#include "game/units/skills/DashConfig.h"

#include "game/units/reactions/UnitReactionData.h"

namespace game {

DESCRIBE(DashConfig, PlayPrepare, PrepareAnimation, JumpAnimation, JumpCurve, JumpToTargetOffset,
         JumpToTargetOffsetVector, PlayDamageAnimation, DamageAnimation, Damage)
DESCRIBE(UnitEffectSpawnAnchor, useWeapon, bone)

}  // namespace game
