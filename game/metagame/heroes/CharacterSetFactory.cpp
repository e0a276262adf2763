/*
 * Wraps a character set state in a CharacterSet and supplies the character factory and skill
 * configuration, so callers need to hold only the state.
 */
#include "game/metagame/heroes/CharacterSetFactory.h"

#include "game/common/AssertUtils.h"
#include "game/common/Binding.h"

namespace game {

BINDING(CharacterSetFactory) { builder.Bind<ICharacterSetFactory, CharacterSetFactory>(); }

CharacterSetFactory::CharacterSetFactory(ICharacterFactory* characterFactory,
                                         ICharacterSkillConfiguration* characterSkillConfiguration)
    : _characterFactory(AssertUtils::NotNull(characterFactory, "characterFactory")),
      _characterSkillConfiguration(AssertUtils::NotNull(characterSkillConfiguration, "characterSkillConfiguration")) {}

CharacterSet CharacterSetFactory::Create(std::shared_ptr<CharacterSetState> characterSetState) {
    // Only the pointer is moved on; the state itself is not copied, so the set edits the caller's
    // state in place.
    return {std::move(characterSetState), &_characterFactory, &_characterSkillConfiguration};
}

}  // namespace game
