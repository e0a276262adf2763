/*
 * Creates character skin entities, either from a bare id or from an existing state. Both routes
 * end in the state overload, which joins the state with the shared configuration.
 */
#include "game/Velmora/Common/Metagame/Entities/CharacterSkinFactory.h"

#include "game/Infrastructure/Installers/Binding.h"
#include "game/Velmora/Common/Metagame/Entities/CharacterSkin.h"
#include "game/Velmora/Common/Metagame/State/CharacterStates.h"
#include "game/Velmora/Common/Metagame/Utils/AssertUtils.h"

namespace game {

BINDING(CharacterSkinFactory) { builder.Bind<ICharacterSkinFactory, CharacterSkinFactory>(); }

CharacterSkinFactory::CharacterSkinFactory(ICharacterSkinConfiguration* characterSkinConfiguration)
    : _characterSkinConfiguration(AssertUtils::NotNull(characterSkinConfiguration, "characterSkinConfiguration")) {}

// Builds a fresh state that holds just the id, so two calls with one id give independent skins.
std::shared_ptr<CharacterSkin> CharacterSkinFactory::Create(CharacterSkinId characterSkinId) {
    AssertUtils::NotEmpty(characterSkinId, "characterSkinId");
    return Create(std::make_shared<CharacterSkinState>(CharacterSkinState{characterSkinId}));
}

// The skin shares the given state instead of copying it. The factory keeps no reference to the
// result.
std::shared_ptr<CharacterSkin> CharacterSkinFactory::Create(
    const std::shared_ptr<CharacterSkinState>& characterSkinState) {
    AssertUtils::NotNull(characterSkinState, "characterSkinState");
    return std::make_shared<CharacterSkin>(characterSkinState, &_characterSkinConfiguration);
}

}  // namespace game
