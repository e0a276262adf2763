/*
 * Declares the configuration-backed implementation of ICharacterConfiguration that Character
 * queries for levels, stats, prices and skins. It adds no data members of its own, and its methods
 * read through the ConfigurationReader base.
 */
#pragma once
#include "engine/container/Implements.h"
#include "game/metagame/configuration/ConfigurationReader.h"
#include "game/metagame/heroes/ICharacterConfiguration.h"

namespace game {

// ConfigurationReader is a private base, as is the default for a class, so users of this type see
// only the interface and not the raw configuration.
class CharacterConfiguration final : public Implements<ICharacterConfiguration>, ConfigurationReader {
public:
    explicit CharacterConfiguration(IGameConfigProvider* gameConfigProvider)
        : ConfigurationReader(gameConfigProvider) {}

    int GetMaxLevel(CharacterId characterId) const override;
    float GetBaseDamage(CharacterId characterId) const override;
    const std::vector<SkillId>& GetDefaultSkills(CharacterId characterId) const override;
    CharacterSkinId GetDefaultSkin(CharacterId characterId) const override;
    std::vector<CharacterSkinId> GetAllSkins(CharacterId characterId) const override;
    std::shared_ptr<IPrice> GetLevelUpPrice(CharacterId characterId, int currentLevel) const override;
    // Expects a level that has an entry; limiting it to the highest is left to
    // Character::GetStats.
    const std::vector<Stat>& GetStats(CharacterId characterId, int level) const override;
    const std::vector<VideoClipAssetId>& GetPreviewVideos(CharacterId characterId) const override;
    bool IsExists(CharacterId characterId) const override;
    std::vector<CharacterId> GetAllCharacters() const override;
};

}  // namespace game
