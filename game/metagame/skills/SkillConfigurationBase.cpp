/*
 * Implements the common skill queries on top of one lookup that derived classes provide. The
 * getters fetch the skill's entry and return a field of it, while the existence check uses the
 * variant that may return null.
 */
#include "game/metagame/skills/SkillConfigurationBase.h"

#include <algorithm>

#include "engine/base/Errors.h"
#include "game/metagame/skills/SkillConfig.h"

namespace game {

const std::vector<SkillId>& SkillConfigurationBase::GetChildSkills(SkillId skillId) const {
    // Refers into the configuration entry and is valid no longer than that entry.
    return GetSkillConfig(skillId).UnlockSkills;
}
int SkillConfigurationBase::GetMaxLevel(SkillId skillId) const {
    const auto& levels = GetSkillConfig(skillId).Levels;
    // For an empty range max_element returns the end iterator, which must not be dereferenced.
    if (levels.empty()) throw InvalidOperationError("Sequence contains no elements");
    // Takes the greatest level, not the number of entries: levels 0, 1 and 2 give 2, in whatever
    // order they are listed.
    return std::max_element(levels.begin(), levels.end(), [](auto& a, auto& b) { return a.Level < b.Level; })->Level;
}
std::shared_ptr<IPrice> SkillConfigurationBase::GetLevelUpPrice(SkillId skillId, int currentLevel) const {
    return GetSkillConfig(skillId).GetLevelConfig(currentLevel).LevelUpPrice;
}
// A hidden skill has no entry to find, so it doesn't exist for callers.
bool SkillConfigurationBase::IsExists(SkillId skillId) const { return TryGetSkillConfig(skillId) != nullptr; }
LocalizationId SkillConfigurationBase::GetLocalizedNameKey(SkillId skillId) const {
    return GetSkillConfig(skillId).LocalizedNameKey;
}
LocalizationId SkillConfigurationBase::GetLocalizedDescriptionKey(SkillId skillId) const {
    return GetSkillConfig(skillId).LocalizedDescriptionKey;
}
VideoClipAssetId SkillConfigurationBase::GetVideoClipId(SkillId skillId) const {
    return GetSkillConfig(skillId).VideoClipId;
}
SpriteAssetId SkillConfigurationBase::GetIconId(SkillId skillId) const { return GetSkillConfig(skillId).IconId; }
SpriteAssetId SkillConfigurationBase::GetPreviewIconId(SkillId skillId) const {
    return GetSkillConfig(skillId).PreviewIconId;
}
const std::vector<SkillComboItemData>& SkillConfigurationBase::GetComboSequence(SkillId skillId) const {
    return GetSkillConfig(skillId).ComboSequence;
}

}  // namespace game
