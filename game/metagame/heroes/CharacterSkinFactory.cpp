/*
 * Creates skin objects either for a new skin, from its id, or for a skin that already has a
 * record. The first way makes a fresh record and continues into the second, so both build the
 * object alike.
 */
#include "game/metagame/heroes/CharacterSkinFactory.h"

#include "game/common/AssertUtils.h"
#include "game/common/Binding.h"
#include "game/metagame/heroes/CharacterSkin.h"
#include "game/metagame/heroes/ICharacterSkinConfiguration.h"
#include "game/metagame/state/CharacterStates.h"

namespace game {

BINDING(CharacterSkinFactory) { builder.Bind<ICharacterSkinFactory, CharacterSkinFactory>(); }

CharacterSkinFactory::CharacterSkinFactory(ICharacterSkinConfiguration* characterSkinConfiguration)
    : _characterSkinConfiguration(AssertUtils::NotNull(characterSkinConfiguration, "characterSkinConfiguration")) {}

bool CharacterSkinFactory::Knows(CharacterSkinId characterSkinId) const {
    return _characterSkinConfiguration.IsExists(characterSkinId);
}

// The new record is held by the returned skin alone. It becomes part of a character's state when
// the caller stores it, as CharacterSkinSet::AddSkin does.
std::shared_ptr<CharacterSkin> CharacterSkinFactory::Create(CharacterSkinId characterSkinId) {
    AssertUtils::NotEmpty(characterSkinId, "characterSkinId");
    return Create(std::make_shared<CharacterSkinState>(CharacterSkinState{characterSkinId}));
}

// The skin shares the given record, so a change to the record is seen through both.
std::shared_ptr<CharacterSkin> CharacterSkinFactory::Create(
    const std::shared_ptr<CharacterSkinState>& characterSkinState) {
    AssertUtils::NotNull(characterSkinState, "characterSkinState");
    return std::make_shared<CharacterSkin>(characterSkinState, &_characterSkinConfiguration);
}

}  // namespace game
