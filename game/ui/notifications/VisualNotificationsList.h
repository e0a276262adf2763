#pragma once

namespace game {

/// What can be counted on badges.
struct VisualNotificationsList {
    static constexpr const char* AvailableCharacterSkillsUpgrades = "TotalAvailableCharacterSkillsUpgrades";
    static constexpr const char* AvailableGadgetsUpgrades = "TotalAvailableGadgetsUpgrades";
    static constexpr const char* AvailableCharacterSkins = "TotalAvailableCharacterSkins";
    static constexpr const char* DailyRewardReset = "DailyRewardReset";
    static constexpr const char* DailyRewardUpdate = "DailyRewardUpdate";
};

}  // namespace game
