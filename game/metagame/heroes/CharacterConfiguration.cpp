/*
 * Answers questions about heroes from the current game configuration. Most methods find the hero
 * by id and return one of its fields; the level-based ones go on to
 * CharacterConfig::GetLevelConfig. The skin query and the two existence queries scan whole sets
 * instead. Methods that return references give access to the configuration's own data, not to
 * copies, so a caller that keeps a result for long should copy it.
 */
#include "game/metagame/heroes/CharacterConfiguration.h"

#include <algorithm>

#include "engine/base/Errors.h"
#include "game/common/Binding.h"
#include "game/metagame/configuration/data/GameConfig.h"
#include "game/metagame/heroes/CharacterConfig.h"

namespace game {

BINDING(CharacterConfiguration) { builder.BindInterfacesTo<CharacterConfiguration>(); }

int CharacterConfiguration::GetMaxLevel(CharacterId characterId) const {
    const auto& levels = Config().GetCharacterConfig(characterId).Levels;
    // Without this check, max_element would return the end iterator for an empty list, and reading
    // Level through it would be undefined behaviour.
    if (levels.empty()) throw InvalidOperationError("Sequence contains no elements");
    // Takes the largest Level value, not the number of entries or the last one: levels 0, 1, 2 and
    // 3 give 3, though there are four entries.
    return std::max_element(levels.begin(), levels.end(), [](auto& a, auto& b) { return a.Level < b.Level; })->Level;
}
float CharacterConfiguration::GetBaseDamage(CharacterId characterId) const {
    return Config().GetCharacterConfig(characterId).BaseDamage;
}
const std::vector<SkillId>& CharacterConfiguration::GetDefaultSkills(CharacterId characterId) const {
    return Config().GetCharacterConfig(characterId).DefaultSkills;
}
CharacterSkinId CharacterConfiguration::GetDefaultSkin(CharacterId characterId) const {
    return Config().GetCharacterConfig(characterId).DefaultSkin;
}
// Walks the whole skin set and keeps its order. A hero without skins gets an empty list, and a
// repeated entry is returned twice; Character::GetNotObtainedSkins filters such repeats.
std::vector<CharacterSkinId> CharacterConfiguration::GetAllSkins(CharacterId characterId) const {
    AssertUtils::NotEmpty(characterId, "characterId");
    std::vector<CharacterSkinId> skins;
    for (const CharacterSkinConfig& skin : *Config().CharacterSkinSet) {
        if (skin.CharacterId == characterId) skins.push_back(skin.Id);
    }
    return skins;
}
// currentLevel is the level the hero has now, not the one being bought. The highest level is not
// treated specially here; Character::LevelUpPrice handles it before calling.
std::shared_ptr<IPrice> CharacterConfiguration::GetLevelUpPrice(CharacterId characterId, int currentLevel) const {
    return Config().GetCharacterConfig(characterId).GetLevelConfig(currentLevel).LevelUpPrice;
}
const std::vector<Stat>& CharacterConfiguration::GetStats(CharacterId characterId, int level) const {
    return Config().GetCharacterConfig(characterId).GetLevelConfig(level).Stats;
}
const std::vector<VideoClipAssetId>& CharacterConfiguration::GetPreviewVideos(CharacterId characterId) const {
    return Config().GetCharacterConfig(characterId).CharacterPreviewVideo;
}
// A hidden hero counts as missing, in line with GetAllCharacters, so an id can be configured and
// still give false.
bool CharacterConfiguration::IsExists(CharacterId characterId) const {
    AssertUtils::NotEmpty(characterId, "characterId");
    const auto& characters = Config().CharacterSet->Items;
    return std::any_of(characters.begin(), characters.end(),
                       [&](const auto& character) { return !character.IsHidden && character.Id == characterId; });
}
// Keeps the configured order and returns an empty list if the heroes are all hidden.
std::vector<CharacterId> CharacterConfiguration::GetAllCharacters() const {
    std::vector<CharacterId> ids;
    for (const CharacterConfig& character : *Config().CharacterSet) {
        if (!character.IsHidden) ids.push_back(character.Id);
    }
    return ids;
}

}  // namespace game
