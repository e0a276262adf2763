#include "game/units/acrobatics/AcrobaticsConfigs.h"

#include "game/units/skills/ActiveSkillModel.h"

namespace game {

DESCRIBE(JumpOverObstacleConfig, isActive, drawGizmo, autoJump, jumpHeightLimit, maxDistanceToSurface, maxJumpLength,
         jumpOverObstacleSkill)
DESCRIBE(PullUpAcrobaticsConfig, isActive, autoPullUp, minMaxPullUpHeightStandstill, canPullUpInAir,
         minMaxPullUpHeightAir, maxDistanceToSurface, minWallHeight, skill)
DESCRIBE(AcrobaticsConfig, jumpAction, jumpButtonState, jumpSkill, hideWeaponDuringJump, pullUpConfig,
         jumpOverObstacleConfig, activeAutomaticsInBattle)

}  // namespace game
