/*
 * Describes the fixed data of skins, looked up by skin id. The pictures are returned as asset ids,
 * with a separate one for each place that shows the skin.
 */
#pragma once
#include <memory>
#include <vector>

#include "game/common/Ids.h"

namespace game {

class ICharacterSkinUnlockerConfig;
class IPrice;

class ICharacterSkinConfiguration {
public:
    virtual ~ICharacterSkinConfiguration() = default;
    virtual bool IsExists(CharacterSkinId characterSkinId) const = 0;
    // Takes no skin id and returns the whole list. Its elements are shared pointers, so copying
    // the list doesn't copy the configs behind them.
    virtual const std::vector<std::shared_ptr<ICharacterSkinUnlockerConfig>>& GetAllSkinUnlockers() const = 0;
    // Leads from a skin to its hero, the opposite direction to
    // ICharacterConfiguration::GetAllSkins.
    virtual CharacterId GetCharacter(CharacterSkinId characterSkinId) const = 0;
    virtual std::shared_ptr<IPrice> GetPrice(CharacterSkinId characterSkinId) const = 0;
    virtual ScriptableObjectAssetId GetSkinAssetId(CharacterSkinId characterSkinId) const = 0;
    virtual SpriteAssetId GetIconId(CharacterSkinId characterSkinId) const = 0;
    virtual SpriteAssetId GetHeroSquadIconId(CharacterSkinId characterSkinId) const = 0;
    virtual SpriteAssetId GetCharactersListIconId(CharacterSkinId characterSkinId) const = 0;
    virtual SpriteAssetId GetLevelRewardIconId(CharacterSkinId characterSkinId) const = 0;
    virtual SpriteAssetId GetLevelRewardGlowIconId(CharacterSkinId characterSkinId) const = 0;
    virtual SpriteAssetId GetPromoCharacterGlowIconId(CharacterSkinId characterSkinId) const = 0;
};

}  // namespace game
