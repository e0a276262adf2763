/*
 * Joins the changing state of a skill, its id and level, with its fixed configuration. Apart from
 * the level, what it reports is looked up in the configuration by id on each call, so nothing is
 * duplicated in the state.
 */
#include "game/metagame/skills/Skill.h"

#include "engine/base/Errors.h"
#include "game/metagame/core/Prices.h"
#include "game/metagame/skills/ISkillConfigurationBase.h"
#include "game/metagame/state/CharacterStates.h"

namespace game {

Skill::Skill(std::shared_ptr<SkillState> state, ISkillConfigurationBase* skillConfigurationBase)
    : _state(AssertUtils::NotNull(state, "state")),
      _skillConfigurationBase(AssertUtils::NotNull(skillConfigurationBase, "skillConfigurationBase")) {}

SkillId Skill::Id() const { return _state->Id; }
int Skill::Level() const { return _state->Level; }
int Skill::MaxLevel() const { return _skillConfigurationBase.GetMaxLevel(Id()); }
std::shared_ptr<IPrice> Skill::LevelUpPrice() const {
    // With a maximum of 3, level 2 asks the configuration for the price of reaching 3, while level
    // 3 gives zero without asking.
    return HasMaxLevel() ? ResourcePrice::Zero() : _skillConfigurationBase.GetLevelUpPrice(Id(), Level());
}
LocalizationId Skill::LocalizedNameKey() const { return _skillConfigurationBase.GetLocalizedNameKey(Id()); }
LocalizationId Skill::LocalizedDescriptionKey() const {
    return _skillConfigurationBase.GetLocalizedDescriptionKey(Id());
}
SpriteAssetId Skill::IconId() const { return _skillConfigurationBase.GetIconId(Id()); }
SpriteAssetId Skill::PreviewIconId() const { return _skillConfigurationBase.GetPreviewIconId(Id()); }
VideoClipAssetId Skill::VideoClipId() const { return _skillConfigurationBase.GetVideoClipId(Id()); }
const std::vector<SkillComboItemData>& Skill::ComboSequence() const {
    return _skillConfigurationBase.GetComboSequence(Id());
}

void Skill::LevelUp() {
    if (HasMaxLevel()) throw InvalidOperationError("The skill can't level up now");
    // The state is shared, so whoever holds it, such as the owner's list, sees the new level at
    // once.
    ++_state->Level;
}

}  // namespace game
