#pragma once
#include "engine/base/Type.h"

namespace game {
using namespace engine;

// Settings that developers tune while playing. Multipliers and scales of 0 would make the game unplayable: the authored
// defaults set them.

enum class PresetType { Normal, ManualAim };
DESCRIBE_ENUM(PresetType, Normal, ManualAim)
enum class NormalModePresetType { KorvexLike, MirelthLike };
DESCRIBE_ENUM(NormalModePresetType, KorvexLike, MirelthLike)
enum class ManualAimModePresetType { Default };
DESCRIBE_ENUM(ManualAimModePresetType, Default)
enum class CameraSensitivityType { Default, Aim };
DESCRIBE_ENUM(CameraSensitivityType, Default, Aim)

struct CameraSensitivity {
    float Horizontal = 0;
    float Vertical = 0;

    DESCRIBED(CameraSensitivity)
};

struct WeaponSettings {
    bool autoShoot = false;
    bool autoShootThroughWalls = false;
    bool autoReload = false;
    bool lockOnTarget = false;
    float lockOnTargetForce = 0;
    bool aimToTarget = false;
    float aimToTargetForce = 0;
    bool leaveTargetBlocker = false;
    float leaveTargetBlockerForce = 0;
    float weaponDamageMultiplier = 0;
    float distanceContributionToClosestTarget = 0;
    float shootDelayAfterStartAiming = 0;  // s
    bool autoShootToNpc = false;
    float cameraSensitivityOnEnemyMultiplier = 0;
    float missedShootDamageScale = 0.1f;

    DESCRIBED(WeaponSettings)
};

struct PlayerSettings {
    bool sprintByDefault = false;
    bool alwaysStrafeWithWeapon = false;
    float freeMoveScale = 0;
    float strafeMoveScale = 0;
    static constexpr float UnitsSpeed() { return 0.25f; }  // makes all units move this much faster

    DESCRIBED(PlayerSettings)
};

struct HipShootingSettings {
    bool isKorvexHipShooting = false;
    bool isHardAimingToTarget = false;
    float aimToTargetSpeed = 0;  // radians per second

    DESCRIBED(HipShootingSettings)
};

struct AISettings {
    float decreaseThreatAfterReload = 0;
    float increaseThreatForEmptyClip = 0;
    float changeGoalToSaveThreatValue = 0;

    DESCRIBED(AISettings)
};

struct CameraSettings {
    CameraSensitivity defaultSensitivity;
    CameraSensitivity aimSensitivity;

    DESCRIBED(CameraSettings)
};

struct SpecificDevelopmentSettingsPreset {
    WeaponSettings weapon;
    PlayerSettings player;
    HipShootingSettings hipShooting;

    DESCRIBED(SpecificDevelopmentSettingsPreset)
};
struct CommonDevelopmentSettingsPreset {
    AISettings ai;
    CameraSettings camera;

    DESCRIBED(CommonDevelopmentSettingsPreset)
};

struct DevelopmentSettingsPresets {
    game::ManualAimModePresetType manualAimModePresetType = game::ManualAimModePresetType::Default;
    SpecificDevelopmentSettingsPreset manualAimDefaultPreset;
    game::NormalModePresetType normalModePresetType = game::NormalModePresetType::KorvexLike;
    SpecificDevelopmentSettingsPreset normalKorvexLikePreset;
    SpecificDevelopmentSettingsPreset normalMirelthLikePreset;
    CommonDevelopmentSettingsPreset common;

    DESCRIBED(DevelopmentSettingsPresets)
};

}  // namespace game
