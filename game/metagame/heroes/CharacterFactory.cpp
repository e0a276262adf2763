/*
 * Builds Character objects either around a given CharacterState or from scratch for an id and a
 * level. The from-scratch path makes a new state and hands it to the state overload, so both paths
 * share one validity check and one construction call. Nothing built here is put into a character
 * set; that is left to the caller, which can take the state from the character.
 */
#include "game/metagame/heroes/CharacterFactory.h"

#include "engine/base/Errors.h"
#include "game/common/AssertUtils.h"
#include "game/common/Binding.h"
#include "game/metagame/heroes/Character.h"
#include "game/metagame/heroes/ICharacterConfiguration.h"
#include "game/metagame/state/CharacterStates.h"

namespace game {

BINDING(CharacterFactory) { builder.Bind<ICharacterFactory, CharacterFactory>(); }

CharacterFactory::CharacterFactory(IGadgetFactory* gadgetFactory, ISkillFactory* skillFactory,
                                   ICharacterSkinFactory* characterSkinFactory,
                                   ICharacterConfiguration* characterConfiguration)
    : _gadgetFactory(AssertUtils::NotNull(gadgetFactory, "gadgetFactory")),
      _skillFactory(AssertUtils::NotNull(skillFactory, "skillFactory")),
      _characterSkinFactory(AssertUtils::NotNull(characterSkinFactory, "characterSkinFactory")),
      _characterConfiguration(AssertUtils::NotNull(characterConfiguration, "characterConfiguration")) {}

bool CharacterFactory::Knows(CharacterId characterId) const { return _characterConfiguration.IsExists(characterId); }

std::shared_ptr<Character> CharacterFactory::Create(CharacterId characterId, int level) {
    AssertUtils::NotEmpty(characterId, "characterId");
    auto state = std::make_shared<CharacterState>();
    state->Id = characterId;
    state->Level = level;
    // Goes before the configuration lookups below, since this call throws for an id that the
    // configuration does not hold.
    std::shared_ptr<Character> character = Create(state);
    // Default skills and the default skin are added on this path alone, at level 0 too. The state
    // overload adds none, so wrapping a saved state does not grant them again.
    for (SkillId skillId : _characterConfiguration.GetDefaultSkills(characterId)) character->AddSkill(skillId, 1);
    character->SkinSet().AddSkin(_characterConfiguration.GetDefaultSkin(characterId));
    return character;
}

std::shared_ptr<Character> CharacterFactory::Create(const std::shared_ptr<CharacterState>& characterState) {
    AssertUtils::NotNull(characterState, "characterState");
    AssertUtils::NotEmpty(characterState->Id, "Id");
    // Same test as in Knows(), so callers can filter ids with Knows() and avoid this error.
    if (!_characterConfiguration.IsExists(characterState->Id)) {
        throw InvalidOperationError(
            Format("The character with id {0} does not exists in game", *characterState->Id.Value()));
    }
    return std::make_shared<Character>(characterState, &_skillFactory, &_characterSkinFactory, &_characterConfiguration,
                                       &_gadgetFactory);
}

}  // namespace game
