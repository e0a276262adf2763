/*
 * Answers questions about skins from the current game configuration. Most getters go through the
 * Skin helper, which rejects an empty id and fetches the skin's config, and then return one field
 * of it. IsExists and GetAllSkinUnlockers read the configured sets directly instead. Nothing is
 * cached here, so each call goes back to Config().
 */
#include "game/metagame/heroes/CharacterSkinConfiguration.h"

#include <algorithm>

#include "game/common/Binding.h"
#include "game/metagame/configuration/data/GameConfig.h"
#include "game/metagame/heroes/CharacterConfig.h"
#include "game/metagame/heroes/CharacterSkinUnlockerConfig.h"

namespace game {

BINDING(CharacterSkinConfiguration) { builder.BindInterfacesTo<CharacterSkinConfiguration>(); }

namespace {

// Shared entry point of the single-skin getters, so that the check for an empty id is written
// once. To find out whether an id is configured at all, use IsExists.
const CharacterSkinConfig& Skin(const GameConfig& config, CharacterSkinId characterSkinId) {
    AssertUtils::NotEmpty(characterSkinId, "characterSkinId");
    return config.GetCharacterSkinConfig(characterSkinId);
}

}  // namespace

// Searches the set from its start by id and gives false when nothing matches. Unlike the getters
// it does not assert on the id, so it can be used to test ids that come from saved state, as
// CharacterSkinSet does through the factory.
bool CharacterSkinConfiguration::IsExists(CharacterSkinId characterSkinId) const {
    const auto& skins = Config().CharacterSkinSet->Items;
    return std::ranges::find(skins, characterSkinId, &CharacterSkinConfig::Id) != skins.end();
}
// Returns a reference to the configured list, not a copy. CharacterSkinUnlockerSet walks it in
// this order, so the order here is also that of its unlockers.
const std::vector<std::shared_ptr<ICharacterSkinUnlockerConfig>>& CharacterSkinConfiguration::GetAllSkinUnlockers()
    const {
    return Config().CharacterSkinUnlockerSet->Items;
}
CharacterId CharacterSkinConfiguration::GetCharacter(CharacterSkinId characterSkinId) const {
    return Skin(Config(), characterSkinId).CharacterId;
}
std::shared_ptr<IPrice> CharacterSkinConfiguration::GetPrice(CharacterSkinId characterSkinId) const {
    return Skin(Config(), characterSkinId).Price;
}
ScriptableObjectAssetId CharacterSkinConfiguration::GetSkinAssetId(CharacterSkinId characterSkinId) const {
    return Skin(Config(), characterSkinId).SkinAssetId;
}
SpriteAssetId CharacterSkinConfiguration::GetIconId(CharacterSkinId characterSkinId) const {
    return Skin(Config(), characterSkinId).IconId;
}
SpriteAssetId CharacterSkinConfiguration::GetHeroSquadIconId(CharacterSkinId characterSkinId) const {
    return Skin(Config(), characterSkinId).HeroSquadIconId;
}
SpriteAssetId CharacterSkinConfiguration::GetCharactersListIconId(CharacterSkinId characterSkinId) const {
    return Skin(Config(), characterSkinId).CharactersListIconId;
}
SpriteAssetId CharacterSkinConfiguration::GetLevelRewardIconId(CharacterSkinId characterSkinId) const {
    return Skin(Config(), characterSkinId).LevelRewardIconId;
}
SpriteAssetId CharacterSkinConfiguration::GetLevelRewardGlowIconId(CharacterSkinId characterSkinId) const {
    return Skin(Config(), characterSkinId).LevelRewardGlowIconId;
}
// The value is the PromoCharacterIconId field, despite the Glow in the method name; CharacterSkin
// exposes it as PromoCharacterIconId.
SpriteAssetId CharacterSkinConfiguration::GetPromoCharacterGlowIconId(CharacterSkinId characterSkinId) const {
    return Skin(Config(), characterSkinId).PromoCharacterIconId;
}

}  // namespace game
