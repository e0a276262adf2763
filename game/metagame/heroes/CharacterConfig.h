/*
 * Holds the configuration of heroes and their skins as plain data. A hero owns its level entries,
 * while skins lie in a separate set and point back to their hero by id. CharacterConfiguration
 * reads both sets and joins them on request.
 */
#pragma once
#include <memory>
#include <vector>

#include "game/common/Ids.h"
#include "game/metagame/configuration/data/ListScriptableObject.h"
#include "game/metagame/core/IPrice.h"
#include "game/metagame/core/Stat.h"

namespace game {

struct CharacterLevelConfig {
    int Level = 0;
    std::vector<Stat> Stats;
    // Stored with the level being left: the entry for level 3 holds the price of going from 3 to
    // 4, and the one for level 0 the price of obtaining the hero.
    std::shared_ptr<IPrice> LevelUpPrice;  // for the next level

    DESCRIBED(CharacterLevelConfig)
};

/// A playable hero.
struct CharacterConfig {
    const CharacterLevelConfig& GetLevelConfig(int level) const;

    CharacterId Id;
    float BaseDamage = 0;
    // The highest Level value found here is the hero's level limit, so adding an entry raises it.
    std::vector<CharacterLevelConfig> Levels;
    bool IsHidden = false;  // treated as missing
    std::vector<SkillId> DefaultSkills;
    CharacterSkinId DefaultSkin;
    std::vector<VideoClipAssetId> CharacterPreviewVideo;

    DESCRIBED(CharacterConfig)
};
struct CharacterSetConfig : ListScriptableObject<CharacterConfig> {
    DESCRIBED(CharacterSetConfig)
};

struct CharacterSkinConfig {
    CharacterSkinId Id;
    // The only link from a skin to its hero in this struct; CharacterConfiguration::GetAllSkins
    // filters on it.
    game::CharacterId CharacterId;
    std::shared_ptr<IPrice> Price;
    ScriptableObjectAssetId SkinAssetId;
    SpriteAssetId IconId;
    SpriteAssetId HeroSquadIconId;
    SpriteAssetId CharactersListIconId;
    SpriteAssetId LevelRewardIconId;
    SpriteAssetId LevelRewardGlowIconId;
    SpriteAssetId PromoCharacterIconId;

    DESCRIBED(CharacterSkinConfig)
};
struct CharacterSkinSetConfig : ListScriptableObject<CharacterSkinConfig> {
    DESCRIBED(CharacterSkinSetConfig)
};

}  // namespace game
