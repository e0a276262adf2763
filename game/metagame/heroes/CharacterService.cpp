/*
 * Carries out the player's actions on characters, such as selecting, levelling up, buying and
 * dropping temporary ones. An action takes the current state from the storage, changes it through
 * a CharacterSet, the price and resource models or the content service, and then saves. Obtain()
 * and Unlock() share Buy() and differ in where the price comes from and in the reason passed
 * along. The matching checks only test and do not save.
 */
#include "game/metagame/heroes/CharacterService.h"

#include "engine/base/Errors.h"
#include "game/common/AssertUtils.h"
#include "game/common/Binding.h"
#include "game/metagame/core/Contents.h"
#include "game/metagame/core/Prices.h"
#include "game/metagame/core/Resources.h"
#include "game/metagame/entities/Game.h"
#include "game/metagame/entities/ISignalObserver.h"
#include "game/metagame/entities/MetagameSignals.h"
#include "game/metagame/heroes/Character.h"
#include "game/metagame/heroes/ICharacterSetFactory.h"
#include "game/metagame/money/IPriceModel.h"
#include "game/metagame/money/IResourceModel.h"
#include "game/metagame/money/Purchase.h"
#include "game/metagame/money/ResourceFlowEvent.h"
#include "game/metagame/services/IGameStateStorage.h"
#include "game/metagame/shop/IContentService.h"

namespace game {

BINDING(CharacterService) { builder.Bind<ICharacterService, CharacterService>(); }

CharacterService::CharacterService(IGameStateStorage* gameStateStorage, ICharacterSetFactory* characterSetFactory,
                                   IPriceModel* priceModel, IResourceModel* resourceModel,
                                   IContentService* contentService, ISignalObserver* signalObserver)
    : _gameStateStorage(AssertUtils::NotNull(gameStateStorage, "gameStateStorage")),
      _characterSetFactory(AssertUtils::NotNull(characterSetFactory, "characterSetFactory")),
      _priceModel(AssertUtils::NotNull(priceModel, "priceModel")),
      _resourceModel(AssertUtils::NotNull(resourceModel, "resourceModel")),
      _contentService(AssertUtils::NotNull(contentService, "contentService")),
      _signalObserver(AssertUtils::NotNull(signalObserver, "signalObserver")) {}

CharacterSet CharacterService::Characters() {
    const std::shared_ptr<GameState>& state = _gameStateStorage.Get();
    // Points at the member while sharing ownership of the GameState, so changes made through the
    // set land in the stored state.
    return _characterSetFactory.Create({state, &state->CharacterSet});
}

bool CharacterService::CanSelect(CharacterId characterId) {
    AssertUtils::NotEmpty(characterId, "characterId");
    return Characters().CanSelectCharacter(characterId);
}
void CharacterService::Select(CharacterId characterId) {
    AssertUtils::NotEmpty(characterId, "characterId");
    // Throws for a character that is not in the set, in which case nothing is saved.
    Characters().SelectCharacter(characterId);
    _gameStateStorage.Save();
}
std::shared_ptr<Character> CharacterService::GetSelected() { return Characters().SelectedCharacter(); }

bool CharacterService::CanLevelUp(CharacterId characterId) {
    AssertUtils::NotEmpty(characterId, "characterId");
    std::shared_ptr<Character> character = Characters().FindCharacter(characterId);
    // The order matters: a missing character is ruled out before it is dereferenced, and the
    // maximum level before a price for the next level is asked for.
    return character != nullptr && !character->HasMaxLevel() &&
           _priceModel.CanPayPrice(Game(_gameStateStorage.Get()).Inventory(), *character->LevelUpPrice());
}
void CharacterService::LevelUp(CharacterId characterId) {
    AssertUtils::NotEmpty(characterId, "characterId");
    std::shared_ptr<Character> character = Characters().FindCharacter(characterId);
    if (character == nullptr) {
        throw InvalidOperationError(Format("The character with id {0} is not found", *characterId.Value()));
    }
    // Read before LevelUp(), so that the price belongs to the step from the present level. A zero
    // price bypasses the price model.
    const std::shared_ptr<IPrice> price = character->LevelUpPrice();
    if (!price->IsZero()) _priceModel.PayPrice(Game(_gameStateStorage.Get()).Inventory(), *price);
    character->LevelUp();
    // Saved before the signal fires, so observers run after the save. The signal carries the level
    // reached by the upgrade.
    _gameStateStorage.Save();
    _signalObserver.Fire(CharacterUpgradedSignal{{characterId, character->Level()}});
}

bool CharacterService::CanObtain(CharacterId characterId) {
    CharacterSet characters = Characters();
    // A character that the player lacks is built at level 0, and its level-up price is the price
    // of obtaining it.
    return !characters.HasCharacter(characterId) &&
           _priceModel.CanPayPrice(Game(_gameStateStorage.Get()).Inventory(),
                                   *characters.FindOrCreateNotObtainedCharacter(characterId)->LevelUpPrice());
}
void CharacterService::Obtain(CharacterId characterId) {
    AssertUtils::NotEmpty(characterId, "characterId");
    CharacterSet characters = Characters();
    // Without this check an owned character would be charged its next level's price, since the
    // lookup below would return it instead of a level 0 one.
    if (characters.HasCharacter(characterId)) {
        throw InvalidOperationError(Format("The character with id {0} is already exists", *characterId.Value()));
    }
    Buy(characterId, *characters.FindOrCreateNotObtainedCharacter(characterId)->LevelUpPrice(),
        ResourceFlowEvent::ObtainCharacter);
}

void CharacterService::Buy(CharacterId characterId, const IPrice& price, const char* reason) {
    Game game(_gameStateStorage.Get());
    auto content = std::make_shared<CharacterContent>(characterId, 1);
    const std::string details(characterId.Text());
    // Granting the character is handed over as a callback together with the price and the
    // inventory. It captures the locals above by reference, so they have to be declared before
    // this call.
    Purchase(_priceModel, game.Inventory(), price, [&] {
        _contentService.ApplyContent(game, content, {reason, details});
    });
    _gameStateStorage.Save();
}

bool CharacterService::CanUnlockNext() { throw NotImplementedError("return CharacterUnlock to game state"); }
bool CharacterService::CanUnlock(const ResourcePrice& unlockPrice) {
    return _priceModel.CanPayPrice(Game(_gameStateStorage.Get()).Inventory(), unlockPrice);
}
// The price comes from the caller here, not from the character's own level-up price as in
// Obtain().
void CharacterService::Unlock(CharacterId characterId, const ResourcePrice& unlockPrice) {
    Buy(characterId, unlockPrice, ResourceFlowEvent::UnlockCharacter);
}
void CharacterService::ApplyUnlockBoost() { throw NotImplementedError("return CharacterUnlock to game state"); }
void CharacterService::ApplyUnlockBoost(const CharacterParts& characterParts) {
    _resourceModel.AddResource(Game(_gameStateStorage.Get()).Inventory(), characterParts);
    _gameStateStorage.Save();
}

void CharacterService::RemoveAllTemporary() {
    CharacterSet characters = Characters();
    // TemporaryCharacters() returns a separate vector, so removing entries from the state does not
    // disturb this loop. A removal may also move the selection to another character, and one save
    // covers them all.
    for (const auto& character : characters.TemporaryCharacters()) {
        characters.RemoveTemporaryCharacter(character->Id());
    }
    _gameStateStorage.Save();
}

}  // namespace game
