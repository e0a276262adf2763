#pragma once
#include <memory>
#include <vector>

#include "game/common/Ids.h"

namespace game {

class Character;
class ICharacterFactory;
class ICharacterSkillConfiguration;
struct CharacterHealthState;
struct CharacterState;
struct CharacterSetState;

/// The heroes that the player has, for good or on loan for a mission, and the one being played.
class CharacterSet {
public:
    CharacterSet(std::shared_ptr<CharacterSetState> state, ICharacterFactory* characterFactory,
                 ICharacterSkillConfiguration* characterSkillConfiguration);

    std::vector<std::shared_ptr<Character>> Characters() const;  // including lent ones
    std::vector<std::shared_ptr<Character>> TemporaryCharacters() const;
    std::shared_ptr<Character> SelectedCharacter() const;  // nullptr: none
    bool HasUnlockedUltimates(CharacterId characterId) const;
    bool CanSelectCharacter(CharacterId characterId) const { return HasCharacter(characterId); }
    std::shared_ptr<Character> FindCharacter(CharacterId characterId) const;  // nullptr: none
    bool HasCharacter(CharacterId characterId) const { return FindCharacter(characterId) != nullptr; }
    float GetCharacterHealthNormalized(CharacterId characterId) const;  // 0 to 1
    void SetCharacterHealthNormalized(CharacterId characterId, float value);
    std::shared_ptr<Character> FindOrCreateNotObtainedCharacter(CharacterId characterId) const;

    std::shared_ptr<Character> AddCharacter(CharacterId characterId, int level);  // never lowers its level
    void SelectCharacter(CharacterId characterId);
    void AddTemporaryCharacter(CharacterId characterId, int level);
    void RemoveTemporaryCharacter(CharacterId characterId);  // if it was selected, selects another
    bool IsTemporaryCharacter(CharacterId characterId) const;

private:
    std::vector<std::shared_ptr<Character>> Known(const std::vector<std::shared_ptr<CharacterState>>& states) const;
    CharacterHealthState& HealthOf(CharacterId characterId) const;

    std::shared_ptr<CharacterSetState> _state;
    ICharacterFactory& _characterFactory;
    ICharacterSkillConfiguration& _characterSkillConfiguration;
};

}  // namespace game
