#pragma once

namespace game {

struct CharacterSkinId;

/// What the player does with skins. Each change saves the game; buying a skin doesn't select it.
class ICharacterSkinService {
public:
    virtual ~ICharacterSkinService() = default;
    virtual bool CanSelectSkin(CharacterSkinId characterSkinId) = 0;
    virtual void SelectSkin(CharacterSkinId characterSkinId) = 0;
    virtual bool CanObtainSkin(CharacterSkinId characterSkinId) = 0;
    virtual void ObtainSkin(CharacterSkinId characterSkinId) = 0;
};

}  // namespace game
