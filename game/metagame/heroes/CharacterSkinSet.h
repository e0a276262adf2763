#pragma once
#include <memory>
#include <vector>

#include "game/common/Ids.h"

namespace game {

class CharacterSkin;
class ICharacterSkinFactory;
struct CharacterSkinSetState;

/// The skins that a character owns, the latest worn first. The first one added is selected until another one is.
class CharacterSkinSet {
public:
    CharacterSkinSet(std::shared_ptr<CharacterSkinSetState> state, ICharacterSkinFactory* characterSkinFactory);

    std::vector<std::shared_ptr<CharacterSkin>> Skins() const;
    std::shared_ptr<CharacterSkin> FindSkin(CharacterSkinId characterSkinId) const;  // nullptr: none
    bool HasSkin(CharacterSkinId characterSkinId) const { return FindSkin(characterSkinId) != nullptr; }
    std::shared_ptr<CharacterSkin> SelectedSkin() const;
    bool CanSelectSkin(CharacterSkinId characterSkinId) const { return HasSkin(characterSkinId); }
    void SelectSkin(CharacterSkinId characterSkinId);
    std::shared_ptr<CharacterSkin> AddSkin(CharacterSkinId characterSkinId);  // returns the existing one, if any

private:
    std::shared_ptr<CharacterSkinSetState> _state;
    ICharacterSkinFactory& _characterSkinFactory;
};

}  // namespace game
