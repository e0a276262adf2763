#pragma once
#include <memory>

namespace game {

class CharacterSkin;
struct CharacterSkinId;
struct CharacterSkinState;

class ICharacterSkinFactory {
public:
    virtual ~ICharacterSkinFactory() = default;
    virtual bool Knows(CharacterSkinId characterSkinId) const = 0;  // a save may hold skins of another version
    virtual std::shared_ptr<CharacterSkin> Create(CharacterSkinId characterSkinId) = 0;
    virtual std::shared_ptr<CharacterSkin> Create(const std::shared_ptr<CharacterSkinState>& characterSkinState) = 0;
};

}  // namespace game
