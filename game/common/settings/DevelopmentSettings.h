#pragma once
#include <string>
#include <vector>

#include "game/common/settings/DevelopmentSettingsPresets.h"

namespace game {
using namespace engine;

class IAppBuildInfoProvider;

/// Settings tuned by developers, kept on the device until the next build.
struct DevelopmentSettingsStorage {
    struct DifferenceInfo {
        std::string Name;
        std::string CurrentPresetValue;
        std::string DefaultPresetValue;
    };

    static void Construct(const DevelopmentSettingsPresets& defaults,
                          const IAppBuildInfoProvider& appBuildInfoProvider);

    static game::NormalModePresetType NormalModePresetType();
    static void SetNormalModePresetType(game::NormalModePresetType type);
    static game::ManualAimModePresetType ManualAimModePresetType();
    static void SetManualAimModePresetType(game::ManualAimModePresetType type);
    static SpecificDevelopmentSettingsPreset& GetNormalPreset(game::NormalModePresetType normalModePreset);
    static SpecificDevelopmentSettingsPreset& GetManualAimPreset(game::ManualAimModePresetType manualAimModePreset);
    static CommonDevelopmentSettingsPreset& GetCommonPreset();
    static void ResetNormalPresetToDefault(game::NormalModePresetType normalModePreset);
    static void ResetManualAimPresetToDefault(game::ManualAimModePresetType manualAimModePreset);
    static void ResetCommonPresetToDefault();
    static void SaveChanges();
    static std::vector<DifferenceInfo> GetDifferenceWithDefaultPresets();  // without those of the camera
};

/// The presets in use now. Setters and resets save them.
struct DevelopmentSettings {
    static WeaponSettings& Weapon();
    static PlayerSettings& Player();
    static HipShootingSettings& HipShooting();
    static AISettings& AI();
    static CameraSettings& Camera();
    static CameraSensitivity GetCameraSensitivity();

    static PresetType GetPresetMode();
    static void SetPresetMode(PresetType presetType);  // ManualAim while the player is aiming
    static void SetCameraSensitivityMode(CameraSensitivityType cameraSensitivityType);
    static void SetNormalModePreset(NormalModePresetType normalModePresetType);
    static void SetManualAimModePreset(ManualAimModePresetType manualAimModePreset);
    static void ResetPresetModeToDefault(PresetType presetType);
    static void SaveChanges() { DevelopmentSettingsStorage::SaveChanges(); }
};

}  // namespace game
