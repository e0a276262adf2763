/*
 * Shared names for counters, so that the code that sets one and the code that reads it use the
 * same key. Some texts differ from their constant's name, so use the constant.
 */
#pragma once

namespace game {

/// Everything that badges can count.
struct VisualNotificationsList {
    static constexpr const char* AvailableCharacterSkillsUpgrades = "TotalAvailableCharacterSkillsUpgrades";
    static constexpr const char* AvailableGadgetsUpgrades = "TotalAvailableGadgetsUpgrades";
    static constexpr const char* AvailableCharacterSkins = "TotalAvailableCharacterSkins";
    static constexpr const char* DailyRewardReset = "DailyRewardReset";
    static constexpr const char* DailyRewardUpdate = "DailyRewardUpdate";
};

}  // namespace game
