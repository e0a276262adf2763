/*
 * Finds and completes the offsets that place hands, elbows and spine while a weapon is held. A
 * weapon's category leads to one settings asset, and posture plus holding hand lead to one entry
 * in it. Loading adds the default postures, so later lookups of those succeed for both hands.
 * Lookups are linear scans that return null when nothing matches.
 */
#include "game/units/animator/weaponIK/WeaponIKAdjust.h"

#include <algorithm>

namespace game {

const WeaponIKAdjust* WeaponIKAdjustSettings::GetIKAdjust(WeaponIKAdjustState state, bool isLeftWeapon) const {
    for (const WeaponIKAdjust& adjust : isLeftWeapon ? ikAdjustsLeft : ikAdjustsRight) {
        // The pointer leads into the vector, so adding a posture for the same hand can invalidate
        // it.
        if (adjust.state == state) return &adjust;
    }
    return nullptr;
}

void WeaponIKAdjustSettings::AddIKAdjust(WeaponIKAdjustState state, bool isLeftWeapon) {
    // Authored entries are kept, so running this again adds no duplicates.
    if (GetIKAdjust(state, isLeftWeapon) != nullptr) return;
    WeaponIKAdjust adjust;
    adjust.state = state;
    (isLeftWeapon ? ikAdjustsLeft : ikAdjustsRight).push_back(adjust);
}

bool WeaponIKAdjustSettings::HasAllDefaultStates() const {
    return std::all_of(PossibleStates.begin(), PossibleStates.end(), [this](WeaponIKAdjustState state) {
        return GetIKAdjust(state, false) != nullptr && GetIKAdjust(state, true) != nullptr;
    });
}

void WeaponIKAdjustSettings::AddDefaultStates() {
    for (WeaponIKAdjustState state : PossibleStates) {
        AddIKAdjust(state, false);
        AddIKAdjust(state, true);
    }
}

const WeaponIKAdjustSettings* WeaponIKAdjustList::GetWeaponIK(std::string_view category) const {
    for (const WeaponIKAdjustSettings* settings : weaponIKAdjusts) {
        if (settings == nullptr) continue;
        const std::vector<std::string>& categories = settings->weaponCategories;
        // If two assets name the same category, the earlier one in the list wins.
        if (std::find(categories.begin(), categories.end(), category) != categories.end()) return settings;
    }
    return nullptr;
}

int WeaponIKAdjustList::IndexOfIK(const WeaponIKAdjustSettings* settings) const {
    auto found = std::find(weaponIKAdjusts.begin(), weaponIKAdjusts.end(), settings);
    // The distance from the start is the index: a match in third place gives 2.
    return found == weaponIKAdjusts.end() ? -1 : static_cast<int>(found - weaponIKAdjusts.begin());
}

DESCRIBE(WeaponIKAdjust, state, weaponHandOffset, weaponHintOffset, supportHandOffset, supportHintOffset, spineOffset)
DESCRIBE(WeaponIKAdjustSettings, weaponCategories, ikAdjustsLeft, ikAdjustsRight)
DESCRIBE(WeaponIKAdjustList, ikTargetPositionOffsetR, ikTargetRotationOffsetR, ikTargetPositionOffsetL,
         ikTargetRotationOffsetL, weaponIKAdjusts)

}  // namespace game
