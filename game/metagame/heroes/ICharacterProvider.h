#pragma once
#include <memory>
#include <vector>

namespace game {

class Character;
struct CharacterId;
struct CharacterSkinId;
struct GadgetId;
struct SkillId;

/// Finds the heroes of the saved game. Finding one by gadget, skill or skin only considers heroes that the player has.
class ICharacterProvider {
public:
    virtual ~ICharacterProvider() = default;
    virtual std::shared_ptr<Character> Get(CharacterId characterId) = 0;  // at level 0 if the player doesn't have it
    virtual std::shared_ptr<Character> Find(GadgetId gadgetId) = 0;       // nullptr: none
    virtual std::shared_ptr<Character> Find(SkillId skillId) = 0;
    virtual std::shared_ptr<Character> Find(CharacterSkinId characterSkinId) = 0;
    virtual std::vector<std::shared_ptr<Character>> GetObtained() = 0;
    virtual std::vector<std::shared_ptr<Character>> GetAll() = 0;
};

}  // namespace game
