#pragma once
#include <memory>

namespace game {

class Character;
class CharacterParts;
struct CharacterId;
struct ResourcePrice;

/// What the player does with heroes. Each change saves the game.
class ICharacterService {
public:
    virtual ~ICharacterService() = default;
    virtual bool CanSelect(CharacterId characterId) = 0;
    virtual void Select(CharacterId characterId) = 0;
    virtual std::shared_ptr<Character> GetSelected() = 0;  // nullptr: none
    virtual bool CanLevelUp(CharacterId characterId) = 0;
    virtual void LevelUp(CharacterId characterId) = 0;
    virtual bool CanObtain(CharacterId characterId) = 0;
    virtual void Obtain(CharacterId characterId) = 0;
    virtual bool CanUnlockNext() = 0;  // always an error: the sequence of unlocks isn't in the saved game
    virtual bool CanUnlock(const ResourcePrice& unlockPrice) = 0;
    virtual void UnlockNext() = 0;  // does nothing
    virtual void Unlock(CharacterId characterId, const ResourcePrice& unlockPrice) = 0;
    virtual void ApplyUnlockBoost() = 0;  // always an error, as above
    virtual void ApplyUnlockBoost(const CharacterParts& characterParts) = 0;
    virtual void RemoveAllTemporary() = 0;
};

}  // namespace game
