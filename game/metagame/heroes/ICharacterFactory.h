#pragma once
#include <memory>

namespace game {

class Character;
struct CharacterId;
struct CharacterState;

class ICharacterFactory {
public:
    virtual ~ICharacterFactory() = default;
    virtual bool Knows(CharacterId characterId) const = 0;  // a save may hold heroes of another version
    virtual std::shared_ptr<Character> CreateNotObtained(CharacterId characterId) = 0;
    virtual std::shared_ptr<Character> Create(CharacterId characterId, int level) = 0;  // with default skills and skin
    virtual std::shared_ptr<Character> Create(const std::shared_ptr<CharacterState>& characterState) = 0;
};

}  // namespace game
