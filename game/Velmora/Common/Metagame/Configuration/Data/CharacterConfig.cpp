#include "game/Velmora/Common/Metagame/Configuration/Data/CharacterConfig.h"

#include "game/Velmora/Common/Metagame/Configuration/ConfigurationLookup.h"

namespace game {

DESCRIBE(CharacterLevelConfig, Level, Stats, LevelUpPrice)
DESCRIBE(CharacterConfig, Id, BaseDamage, Levels, IsHidden, DefaultSkills, DefaultSkin, CharacterPreviewVideo)
DESCRIBE(CharacterSetConfig, Items)
DESCRIBE(CharacterSkinConfig, Id, CharacterId, Price, SkinAssetId, IconId, HeroSquadIconId, CharactersListIconId,
         LevelRewardIconId, LevelRewardGlowIconId, PromoCharacterIconId)
DESCRIBE(CharacterSkinSetConfig, Items)

const CharacterLevelConfig& CharacterConfig::GetLevelConfig(int level) const {
    return FindSingle(
        Levels, [&](const auto& entry) { return entry.Level == level; }, "Can't find {0} with level {1}",
        "CharacterLevelConfig", level);
}

}  // namespace game
