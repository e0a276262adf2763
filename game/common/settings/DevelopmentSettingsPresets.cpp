#include "game/common/settings/DevelopmentSettingsPresets.h"

namespace game {

DESCRIBE(CameraSensitivity, Horizontal, Vertical)
DESCRIBE(WeaponSettings, autoShoot, autoShootThroughWalls, autoReload, lockOnTarget, lockOnTargetForce, aimToTarget,
         aimToTargetForce, leaveTargetBlocker, leaveTargetBlockerForce, weaponDamageMultiplier,
         distanceContributionToClosestTarget, shootDelayAfterStartAiming, autoShootToNpc,
         cameraSensitivityOnEnemyMultiplier, missedShootDamageScale)
DESCRIBE(PlayerSettings, sprintByDefault, alwaysStrafeWithWeapon, freeMoveScale, strafeMoveScale)
DESCRIBE(HipShootingSettings, isKorvexHipShooting, isHardAimingToTarget, aimToTargetSpeed)
DESCRIBE(AISettings, decreaseThreatAfterReload, increaseThreatForEmptyClip, changeGoalToSaveThreatValue)
DESCRIBE(CameraSettings, defaultSensitivity, aimSensitivity)
DESCRIBE(SpecificDevelopmentSettingsPreset, weapon, player, hipShooting)
DESCRIBE(CommonDevelopmentSettingsPreset, ai, camera)
DESCRIBE(DevelopmentSettingsPresets, manualAimModePresetType, manualAimDefaultPreset, normalModePresetType,
         normalKorvexLikePreset, normalMirelthLikePreset, common)

}  // namespace game
