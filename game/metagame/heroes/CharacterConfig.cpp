/*
 * Lists the fields of the hero configuration types for reflection, and finds a hero's entry for
 * one level. A field added to a struct in the header belongs in its DESCRIBE list here too.
 */
#include "game/metagame/heroes/CharacterConfig.h"

#include "game/metagame/configuration/ConfigurationLookup.h"

namespace game {

DESCRIBE(CharacterLevelConfig, Level, Stats, LevelUpPrice)
DESCRIBE(CharacterConfig, Id, BaseDamage, Levels, IsHidden, DefaultSkills, DefaultSkin, CharacterPreviewVideo)
DESCRIBE(CharacterSetConfig, Items)
DESCRIBE(CharacterSkinConfig, Id, CharacterId, Price, SkinAssetId, IconId, HeroSquadIconId, CharactersListIconId,
         LevelRewardIconId, LevelRewardGlowIconId, PromoCharacterIconId)
DESCRIBE(CharacterSkinSetConfig, Items)

const CharacterLevelConfig& CharacterConfig::GetLevelConfig(int level) const {
    // Matches the Level field and not the position, so the entries may stand in any order and the
    // first one may be level 0.
    return FindSingle(
        Levels, [&](const auto& entry) { return entry.Level == level; }, "Can't find {0} with level {1}",
        "CharacterLevelConfig", level);
}

}  // namespace game
