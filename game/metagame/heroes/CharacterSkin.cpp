/*
 * Joins a skin's state record with its configured price and assets. The id comes from the record,
 * and the rest is looked up by that id once, in the constructor, so the getters do no further
 * lookups.
 */
#include "game/metagame/heroes/CharacterSkin.h"

#include "game/common/AssertUtils.h"
#include "game/metagame/heroes/ICharacterSkinConfiguration.h"
#include "game/metagame/state/CharacterStates.h"

namespace game {

// The id is read through _state, not through the parameter, which relies on _state being declared
// before _id in the class.
CharacterSkin::CharacterSkin(std::shared_ptr<CharacterSkinState> state,
                             ICharacterSkinConfiguration* characterSkinConfiguration)
    : _state(AssertUtils::NotNull(state, "state")), _id(_state->Id) {
    const auto& skins = AssertUtils::NotNull(characterSkinConfiguration, "characterSkinConfiguration");
    _price = skins.GetPrice(_id);
    _skinAssetId = skins.GetSkinAssetId(_id);
    _iconId = skins.GetIconId(_id);
    _heroSquadIconId = skins.GetHeroSquadIconId(_id);
    _charactersListIconId = skins.GetCharactersListIconId(_id);
    _levelRewardIconId = skins.GetLevelRewardIconId(_id);
    _levelRewardGlowIconId = skins.GetLevelRewardGlowIconId(_id);
    _promoCharacterIconId = skins.GetPromoCharacterGlowIconId(_id);
}

}  // namespace game
