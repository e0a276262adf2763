#include "game/Units/CoreUnit/Skills/DashConfig.h"

#include "game/Units/CoreUnit/UnitReaction/UnitReactionData.h"

namespace game {

DESCRIBE(DashConfig, PlayPrepare, PrepareAnimation, JumpAnimation, JumpCurve, JumpToTargetOffset,
         JumpToTargetOffsetVector, PlayDamageAnimation, DamageAnimation, Damage)
DESCRIBE(UnitEffectSpawnAnchor, useWeapon, bone)

}  // namespace game
