/*
 * Declares the configuration-backed source of skin data. Callers see it through
 * ICharacterSkinConfiguration, while ConfigurationReader gives the methods access to the current
 * configuration. The class has no fields of its own.
 */
#pragma once
#include "engine/container/Implements.h"
#include "game/metagame/configuration/ConfigurationReader.h"
#include "game/metagame/heroes/ICharacterSkinConfiguration.h"

namespace game {

// ConfigurationReader is a private base, as no access is written for it and that is the default
// for a class. Its members therefore serve the implementation and are not part of what users of
// this class can call.
class CharacterSkinConfiguration final : public Implements<ICharacterSkinConfiguration>, ConfigurationReader {
public:
    explicit CharacterSkinConfiguration(IGameConfigProvider* gameConfigProvider)
        : ConfigurationReader(gameConfigProvider) {}

    // The one query here that takes an id without requiring it to be non-empty.
    bool IsExists(CharacterSkinId characterSkinId) const override;
    const std::vector<std::shared_ptr<ICharacterSkinUnlockerConfig>>& GetAllSkinUnlockers() const override;
    CharacterId GetCharacter(CharacterSkinId characterSkinId) const override;
    std::shared_ptr<IPrice> GetPrice(CharacterSkinId characterSkinId) const override;
    ScriptableObjectAssetId GetSkinAssetId(CharacterSkinId characterSkinId) const override;
    SpriteAssetId GetIconId(CharacterSkinId characterSkinId) const override;
    SpriteAssetId GetHeroSquadIconId(CharacterSkinId characterSkinId) const override;
    SpriteAssetId GetCharactersListIconId(CharacterSkinId characterSkinId) const override;
    SpriteAssetId GetLevelRewardIconId(CharacterSkinId characterSkinId) const override;
    SpriteAssetId GetLevelRewardGlowIconId(CharacterSkinId characterSkinId) const override;
    SpriteAssetId GetPromoCharacterGlowIconId(CharacterSkinId characterSkinId) const override;
};

}  // namespace game
