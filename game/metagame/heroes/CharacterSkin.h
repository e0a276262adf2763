/*
 * Declares a skin object that pairs a mutable state record with values read from the
 * configuration. The record is shared with whoever passed it in, while the price and asset ids are
 * fixed when the object is built.
 */
#pragma once
#include "game/common/Ids.h"
#include "game/metagame/entities/IHasState.h"

namespace game {

class ICharacterSkinConfiguration;
class IPrice;
struct CharacterSkinState;

/// A look that a character can have, owned or not.
class CharacterSkin final : public IHasState<CharacterSkinState> {
public:
    CharacterSkin(std::shared_ptr<CharacterSkinState> state, ICharacterSkinConfiguration* characterSkinConfiguration);

    CharacterSkinId Id() const { return _id; }
    // The reference is to a field of this skin, so copy the shared_ptr if the price is needed
    // after the skin is gone.
    const std::shared_ptr<IPrice>& Price() const { return _price; }
    ScriptableObjectAssetId SkinAssetId() const { return _skinAssetId; }
    SpriteAssetId IconId() const { return _iconId; }
    SpriteAssetId HeroSquadIconId() const { return _heroSquadIconId; }
    SpriteAssetId CharactersListIconId() const { return _charactersListIconId; }
    SpriteAssetId LevelRewardIconId() const { return _levelRewardIconId; }
    SpriteAssetId LevelRewardGlowIconId() const { return _levelRewardGlowIconId; }
    SpriteAssetId PromoCharacterIconId() const { return _promoCharacterIconId; }
    // Hands out the record itself, not a copy. CharacterSkinSet::AddSkin stores this pointer in
    // its own state, so both then refer to one record.
    const std::shared_ptr<CharacterSkinState>& State() const override { return _state; }

private:
    // Must stay declared before _id: members are initialised in declaration order, and _id is read
    // from this record.
    std::shared_ptr<CharacterSkinState> _state;
    CharacterSkinId _id;
    std::shared_ptr<IPrice> _price;
    ScriptableObjectAssetId _skinAssetId;
    SpriteAssetId _iconId;
    SpriteAssetId _heroSquadIconId;
    SpriteAssetId _charactersListIconId;
    SpriteAssetId _levelRewardIconId;
    SpriteAssetId _levelRewardGlowIconId;
    SpriteAssetId _promoCharacterIconId;
};

}  // namespace game
