/*
 * Looks up characters by their own id, or by the id of something that belongs to them, in the
 * current game state. Each lookup builds a fresh CharacterSet over that state and asks it, so no
 * character is cached here. Get() falls back to a not obtained character, while the Find()
 * overloads map the given id to its character through a configuration and give null if the player
 * lacks it. The list methods call Get() for each id.
 */
#include "game/metagame/heroes/CharacterProvider.h"

#include "game/common/AssertUtils.h"
#include "game/common/Binding.h"
#include "game/metagame/heroes/Character.h"
#include "game/metagame/heroes/ICharacterConfiguration.h"
#include "game/metagame/heroes/ICharacterSetFactory.h"
#include "game/metagame/heroes/ICharacterSkinConfiguration.h"
#include "game/metagame/services/IGameStateStorage.h"
#include "game/metagame/skills/ICharacterSkillConfiguration.h"
#include "game/metagame/skills/IGadgetConfiguration.h"
#include "game/metagame/state/GameState.h"

namespace game {

BINDING(CharacterProvider) { builder.Bind<ICharacterProvider, CharacterProvider>(); }

CharacterProvider::CharacterProvider(IGameStateStorage* gameStateStorage, ICharacterSetFactory* characterSetFactory,
                                     ICharacterConfiguration* characterConfiguration,
                                     IGadgetConfiguration* gadgetConfiguration,
                                     ICharacterSkillConfiguration* characterSkillConfiguration,
                                     ICharacterSkinConfiguration* characterSkinConfiguration)
    : _gameStateStorage(AssertUtils::NotNull(gameStateStorage, "gameStateStorage")),
      _characterSetFactory(AssertUtils::NotNull(characterSetFactory, "characterSetFactory")),
      _characterConfiguration(AssertUtils::NotNull(characterConfiguration, "characterConfiguration")),
      _gadgetConfiguration(AssertUtils::NotNull(gadgetConfiguration, "gadgetConfiguration")),
      _characterSkillConfiguration(AssertUtils::NotNull(characterSkillConfiguration, "characterSkillConfiguration")),
      _characterSkinConfiguration(AssertUtils::NotNull(characterSkinConfiguration, "characterSkinConfiguration")) {}

CharacterSet CharacterProvider::Characters() const {
    const std::shared_ptr<GameState>& state = _gameStateStorage.Get();
    // The aliasing shared_ptr points at the CharacterSet member but shares ownership of the whole
    // GameState, so the set keeps that state alive.
    return _characterSetFactory.Create({state, &state->CharacterSet});
}

std::shared_ptr<Character> CharacterProvider::Get(CharacterId characterId) {
    AssertUtils::NotEmpty(characterId, "characterId");
    return Characters().FindOrCreateNotObtainedCharacter(characterId);
}

std::shared_ptr<Character> CharacterProvider::Find(GadgetId gadgetId) {
    AssertUtils::NotEmpty(gadgetId, "gadgetId");
    return Characters().FindCharacter(_gadgetConfiguration.GetCharacter(gadgetId));
}

std::shared_ptr<Character> CharacterProvider::Find(SkillId skillId) {
    AssertUtils::NotEmpty(skillId, "skillId");
    // An unknown skill id gives null here, before the configuration is asked for its character.
    if (!_characterSkillConfiguration.IsExists(skillId)) return nullptr;
    return Characters().FindCharacter(_characterSkillConfiguration.GetCharacter(skillId));
}

std::shared_ptr<Character> CharacterProvider::Find(CharacterSkinId characterSkinId) {
    AssertUtils::NotEmpty(characterSkinId, "characterSkinId");
    return Characters().FindCharacter(_characterSkinConfiguration.GetCharacter(characterSkinId));
}

std::vector<std::shared_ptr<Character>> CharacterProvider::GetObtained() {
    std::vector<std::shared_ptr<Character>> characters;
    const CharacterSetState& saved = _gameStateStorage.Get()->CharacterSet;
    // Permanent characters come before temporary ones in the result.
    for (const auto* list : {&saved.Characters, &saved.TemporaryCharacters}) {
        for (const auto& state : *list) {
            // Saved ids that the configuration does not hold must be skipped: Get() would fall
            // back to creating such a character, and the factory throws for it.
            if (_characterConfiguration.IsExists(state->Id)) characters.push_back(Get(state->Id));
        }
    }
    return characters;
}

std::vector<std::shared_ptr<Character>> CharacterProvider::GetAll() {
    std::vector<std::shared_ptr<Character>> characters;
    for (CharacterId characterId : _characterConfiguration.GetAllCharacters()) {
        // Characters that the player lacks are included too, as level 0 objects that are not part
        // of the saved state.
        characters.push_back(Get(characterId));
    }
    return characters;
}

}  // namespace game
