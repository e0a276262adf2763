/*
 * Checks how tuned development settings are kept, compared with their defaults and reset. The
 * settings are reached through static functions, so SetUp clears the preferences and constructs
 * the storage anew from known defaults, and TearDown puts the modes back. The defaults differ in
 * one field, freeMoveScale, which tells by its value which preset is active: 2 for the normal one
 * and 3 for manual aim.
 */
#include "game/common/settings/DevelopmentSettings.h"

#include <gtest/gtest.h>

#include "engine/storage/Preferences.h"
#include "game/common/IAppBuildInfoProvider.h"

namespace {

using namespace game;

// Gives the same text as build number and as commit hash, so a different text means a new build
// whichever of them is compared.
struct Build : IAppBuildInfoProvider {
    explicit Build(std::string hash) : Hash(std::move(hash)) {}
    const std::string& GetBuildNumber() const override { return Hash; }
    const std::string& GetCommitHash() const override { return Hash; }
    std::string Hash;
};

struct DevelopmentSettingsTest : testing::Test {
    DevelopmentSettingsPresets Defaults;

    void SetUp() override {
        Preferences::RemoveAll();
        Defaults.normalKorvexLikePreset.player.freeMoveScale = 2;
        Defaults.manualAimDefaultPreset.player.freeMoveScale = 3;
        DevelopmentSettingsStorage::Construct(Defaults, Build("first"));
    }
    void TearDown() override {
        // The modes outlive the fixture; left as they are, they would decide which preset the next
        // test reads.
        DevelopmentSettings::SetPresetMode(PresetType::Normal);
        DevelopmentSettings::SetCameraSensitivityMode(CameraSensitivityType::Default);
        Preferences::RemoveAll();
    }
};

TEST_F(DevelopmentSettingsTest, TunedValuesStayUntilTheNextBuild) {
    DevelopmentSettings::Player().freeMoveScale = 5;
    DevelopmentSettings::SaveChanges();

    // Constructing the storage again stands for a restart of the program. The same build finds the
    // saved 5, while a new one drops it for the default 2.
    DevelopmentSettingsStorage::Construct(Defaults, Build("first"));
    EXPECT_EQ(DevelopmentSettings::Player().freeMoveScale, 5);

    DevelopmentSettingsStorage::Construct(Defaults, Build("second"));
    EXPECT_EQ(DevelopmentSettings::Player().freeMoveScale, 2);
}

TEST_F(DevelopmentSettingsTest, AimingHasItsOwnPreset) {
    DevelopmentSettings::SetPresetMode(PresetType::ManualAim);
    EXPECT_EQ(DevelopmentSettings::Player().freeMoveScale, 3);
    DevelopmentSettings::SetPresetMode(PresetType::Normal);
    DevelopmentSettings::SetNormalModePreset(NormalModePresetType::MirelthLike);
    // SetUp gives this preset no value of its own, so 0 shows that neither the 2 nor the 3 of the
    // others is being read.
    EXPECT_EQ(DevelopmentSettings::Player().freeMoveScale, 0);
}

TEST_F(DevelopmentSettingsTest, DifferencesFromTheDefaultsAreListedAndCanBeReset) {
    EXPECT_TRUE(DevelopmentSettingsStorage::GetDifferenceWithDefaultPresets().empty());
    DevelopmentSettings::Camera().aimSensitivity.Vertical = 7;
    // The changed aim sensitivity is not reported as a difference.
    EXPECT_TRUE(DevelopmentSettingsStorage::GetDifferenceWithDefaultPresets().empty());
    DevelopmentSettings::Weapon().autoShoot = DevelopmentSettings::Weapon().autoShootToNpc = true;
    DevelopmentSettings::Weapon().weaponDamageMultiplier = 7;
    // Nothing has been saved since the changes, so the comparison must use the values in memory.
    // Entries carry the field name with a capital letter and the value as text.
    const auto differences = DevelopmentSettingsStorage::GetDifferenceWithDefaultPresets();
    ASSERT_EQ(differences.size(), 3u);
    EXPECT_EQ(differences[0].CurrentPresetValue, "true");
    EXPECT_EQ(differences[0].Name, "AutoShoot");
    EXPECT_EQ(differences[1].Name, "AutoShootToNpc");
    EXPECT_EQ(differences[2].Name, "WeaponDamageMultiplier");
    DevelopmentSettings::ResetPresetModeToDefault(PresetType::Normal);
    EXPECT_FALSE(DevelopmentSettings::Weapon().autoShoot);
}

}  // namespace
