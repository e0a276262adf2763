/*
 * Works directly on a shared CharacterSetState, which holds permanent characters, temporary ones,
 * health entries and the selected and previous ids. Character objects are made on demand by the
 * factory around the stored states, and no list of them is kept. States whose id the factory does
 * not know stay in the lists, but lookups skip them. A newly added character gets a health entry
 * of 1, and removing a temporary one drops its entry. Saving is left to the caller.
 */
#include "game/metagame/heroes/CharacterSet.h"

#include <algorithm>

#include "engine/base/Errors.h"
#include "game/metagame/heroes/Character.h"
#include "game/metagame/heroes/ICharacterFactory.h"
#include "game/metagame/skills/ICharacterSkillConfiguration.h"
#include "game/metagame/skills/Skill.h"
#include "game/metagame/state/CharacterStates.h"

namespace game {

namespace {

// Generic over the state type, so that it serves both the character lists and the health list.
auto IsOf(CharacterId characterId) {
    return [characterId](const auto& state) { return state->Id == characterId; };
}

}  // namespace

CharacterSet::CharacterSet(std::shared_ptr<CharacterSetState> state, ICharacterFactory* characterFactory,
                           ICharacterSkillConfiguration* characterSkillConfiguration)
    : _state(AssertUtils::NotNull(state, "state")),
      _characterFactory(AssertUtils::NotNull(characterFactory, "characterFactory")),
      _characterSkillConfiguration(AssertUtils::NotNull(characterSkillConfiguration, "characterSkillConfiguration")) {}

std::vector<std::shared_ptr<Character>> CharacterSet::Known(
    const std::vector<std::shared_ptr<CharacterState>>& states) const {
    std::vector<std::shared_ptr<Character>> characters;
    for (const auto& state : states) {
        if (_characterFactory.Knows(state->Id)) characters.push_back(_characterFactory.Create(state));
    }
    return characters;
}

std::vector<std::shared_ptr<Character>> CharacterSet::Characters() const {
    std::vector<std::shared_ptr<Character>> characters = Known(_state->Characters);
    // Temporary characters go last, so the front() taken in RemoveTemporaryCharacter() prefers a
    // permanent one.
    for (auto& character : TemporaryCharacters()) characters.push_back(std::move(character));
    return characters;
}

std::vector<std::shared_ptr<Character>> CharacterSet::TemporaryCharacters() const {
    return Known(_state->TemporaryCharacters);
}

std::shared_ptr<Character> CharacterSet::SelectedCharacter() const {
    // The empty id is tested first because FindCharacter() asserts on it. The result is also null
    // when an id is set but its character is in neither list, which RemoveTemporaryCharacter()
    // relies on.
    return _state->SelectedCharacter == CharacterId{} ? nullptr : FindCharacter(_state->SelectedCharacter);
}

bool CharacterSet::HasUnlockedUltimates(CharacterId characterId) const {
    std::shared_ptr<Character> character = FindCharacter(characterId);
    if (character == nullptr || !character->IsObtained()) return false;
    // One obtained ultimate is enough.
    for (SkillId skillId : _characterSkillConfiguration.GetAllUltimates(characterId)) {
        std::shared_ptr<Skill> ultimate = character->FindSkill(skillId);
        if (ultimate != nullptr && ultimate->IsObtained()) return true;
    }
    return false;
}

std::shared_ptr<Character> CharacterSet::FindCharacter(CharacterId characterId) const {
    AssertUtils::NotEmpty(characterId, "characterId");
    // The factory throws when asked to create an unknown id, so such a character is reported as
    // missing instead.
    if (!_characterFactory.Knows(characterId)) return nullptr;
    for (const auto* list : {&_state->Characters, &_state->TemporaryCharacters}) {
        auto found = std::find_if(list->begin(), list->end(), IsOf(characterId));
        if (found != list->end()) return _characterFactory.Create(*found);
    }
    return nullptr;
}

// Returns a reference to the stored entry, which is how the setter writes to the state. Throws if
// there is no entry.
CharacterHealthState& CharacterSet::HealthOf(CharacterId characterId) const {
    AssertUtils::NotEmpty(characterId, "characterId");
    auto found = std::find_if(_state->CharacterHealthSet.begin(), _state->CharacterHealthSet.end(), IsOf(characterId));
    if (found == _state->CharacterHealthSet.end()) {
        throw InvalidOperationError(Format("The character with id {0} has no health", *characterId.Value()));
    }
    return **found;
}
float CharacterSet::GetCharacterHealthNormalized(CharacterId characterId) const {
    return HealthOf(characterId).HealthNormalized;
}
void CharacterSet::SetCharacterHealthNormalized(CharacterId characterId, float value) {
    HealthOf(characterId).HealthNormalized = value;
}

std::shared_ptr<Character> CharacterSet::FindOrCreateNotObtainedCharacter(CharacterId characterId) const {
    std::shared_ptr<Character> character = FindCharacter(characterId);
    return character != nullptr ? character : _characterFactory.CreateNotObtained(characterId);
}

std::shared_ptr<Character> CharacterSet::AddCharacter(CharacterId characterId, int level) {
    std::shared_ptr<Character> character = FindCharacter(characterId);
    if (character != nullptr) {
        // A character at level 3 stays at 3 when 2 is asked for and rises to 5 when 5 is.
        character->State()->Level = std::max(character->Level(), level);
        if (!IsTemporaryCharacter(characterId)) return character;
        // A temporary character becomes permanent by moving its state to the other list. Its
        // health entry already exists and is kept, so none is added.
        std::erase_if(_state->TemporaryCharacters, IsOf(characterId));
        _state->Characters.push_back(character->State());
        return character;
    }
    character = _characterFactory.Create(characterId, level);
    _state->Characters.push_back(character->State());
    // The first permanent character is selected at once and also serves as the previous one.
    if (_state->Characters.size() == 1) {
        _state->SelectedCharacter = characterId;
        _state->PreviousSelectedCharacter = characterId;
    }
    _state->CharacterHealthSet.push_back(std::make_shared<CharacterHealthState>(CharacterHealthState{characterId, 1}));
    return character;
}

void CharacterSet::SelectCharacter(CharacterId characterId) {
    if (!CanSelectCharacter(characterId)) {
        throw InvalidOperationError(Format("The character with id {0} can't be selected now", *characterId.Value()));
    }
    // Selecting the current character again must not overwrite the previous id with the same one.
    if (_state->SelectedCharacter == characterId) return;
    // If the current selection cannot be found any more, the new id becomes the previous one too,
    // so a removed character is not recorded as a fallback.
    _state->PreviousSelectedCharacter = SelectedCharacter() != nullptr ? _state->SelectedCharacter : characterId;
    _state->SelectedCharacter = characterId;
}

void CharacterSet::AddTemporaryCharacter(CharacterId characterId, int level) {
    if (HasCharacter(characterId)) return;
    _state->TemporaryCharacters.push_back(_characterFactory.Create(characterId, level)->State());
    _state->CharacterHealthSet.push_back(std::make_shared<CharacterHealthState>(CharacterHealthState{characterId, 1}));
}

void CharacterSet::RemoveTemporaryCharacter(CharacterId characterId) {
    AssertUtils::NotEmpty(characterId, "characterId");
    // Health is dropped only when a temporary entry was really removed, so a call with a permanent
    // character's id leaves its health alone.
    if (std::erase_if(_state->TemporaryCharacters, IsOf(characterId)) > 0) {
        std::erase_if(_state->CharacterHealthSet, IsOf(characterId));
    }
    // With temporary B selected and A previous, removing B makes SelectedCharacter() null and A is
    // selected again. If A is missing too, the first remaining character is taken, and with none
    // left both ids are cleared.
    if (SelectedCharacter() != nullptr) return;
    CharacterId previous = _state->PreviousSelectedCharacter;
    if (previous != CharacterId{} && HasCharacter(previous)) return SelectCharacter(previous);
    std::vector<std::shared_ptr<Character>> left = Characters();
    if (!left.empty()) return SelectCharacter(left.front()->Id());
    _state->SelectedCharacter = _state->PreviousSelectedCharacter = CharacterId{};
}

bool CharacterSet::IsTemporaryCharacter(CharacterId characterId) const {
    const auto& temporary = _state->TemporaryCharacters;
    return std::any_of(temporary.begin(), temporary.end(), IsOf(characterId));
}

}  // namespace game
