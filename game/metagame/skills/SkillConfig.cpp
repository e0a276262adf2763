/*
 * Lists the fields of the skill and gadget configuration types for the description macros and
 * finds the entry of one level.
 */
#include "game/metagame/skills/SkillConfig.h"

#include "game/metagame/configuration/ConfigurationLookup.h"

namespace game {

DESCRIBE(SkillLevelConfig, Level, LevelUpPrice)
DESCRIBE(SkillConfigBase, Id, LocalizedNameKey, LocalizedDescriptionKey, VideoClipId, IconId, PreviewIconId, IsHidden,
         UnlockSkills, ComboSequence, Levels)
DESCRIBE_DERIVED(CharacterSkillConfig, SkillConfigBase, CharacterId, IsUltimate)
DESCRIBE_DERIVED(GadgetSkillConfig, SkillConfigBase, GadgetId)
DESCRIBE(CharacterSkillSetConfig, Items)
DESCRIBE(GadgetSkillSetConfig, Items)
DESCRIBE(GadgetConfig, Id, FamilyId, CharacterId, DefaultSkills)
DESCRIBE(GadgetSetConfig, Items)

const SkillLevelConfig& SkillConfigBase::GetLevelConfig(int level) const {
    // Matches the Level field rather than the position in the list. For a missing level 2 the
    // message reads "Can't find SkillLevelConfig with level 2".
    return FindSingle(
        Levels, [&](const auto& entry) { return entry.Level == level; }, "Can't find {0} with level {1}",
        "SkillLevelConfig", level);
}

}  // namespace game
