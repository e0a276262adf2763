/*
 * Lets the player select and buy skins. Both actions find the character or skin by skin id, throw
 * if the action isn't possible, change the state and then save it. Each has a Can method that
 * tests the same condition without changing anything. Selecting also fires a signal, and buying
 * goes through the price model and the content service.
 */
#include "game/metagame/heroes/CharacterSkinService.h"

#include "engine/base/Errors.h"
#include "game/common/AssertUtils.h"
#include "game/common/Binding.h"
#include "game/metagame/core/Contents.h"
#include "game/metagame/entities/Game.h"
#include "game/metagame/entities/ISignalObserver.h"
#include "game/metagame/entities/MetagameSignals.h"
#include "game/metagame/heroes/Character.h"
#include "game/metagame/heroes/CharacterSkin.h"
#include "game/metagame/heroes/ICharacterProvider.h"
#include "game/metagame/money/IPriceModel.h"
#include "game/metagame/money/Purchase.h"
#include "game/metagame/money/ResourceFlowEvent.h"
#include "game/metagame/services/IGameStateStorage.h"
#include "game/metagame/shop/IContentService.h"

namespace game {

BINDING(CharacterSkinService) { builder.Bind<ICharacterSkinService, CharacterSkinService>(); }

CharacterSkinService::CharacterSkinService(IGameStateStorage* gameStateStorage, ICharacterProvider* characterProvider,
                                           IPriceModel* priceModel, IContentService* contentService,
                                           ISignalObserver* signalObserver)
    : _gameStateStorage(AssertUtils::NotNull(gameStateStorage, "gameStateStorage")),
      _characterProvider(AssertUtils::NotNull(characterProvider, "characterProvider")),
      _priceModel(AssertUtils::NotNull(priceModel, "priceModel")),
      _contentService(AssertUtils::NotNull(contentService, "contentService")),
      _signalObserver(AssertUtils::NotNull(signalObserver, "signalObserver")) {}

// A skin that no character is found for gives false here, while SelectSkin throws for it.
bool CharacterSkinService::CanSelectSkin(CharacterSkinId characterSkinId) {
    AssertUtils::NotEmpty(characterSkinId, "characterSkinId");
    std::shared_ptr<Character> character = _characterProvider.Find(characterSkinId);
    return character != nullptr && character->SkinSet().CanSelectSkin(characterSkinId);
}

void CharacterSkinService::SelectSkin(CharacterSkinId characterSkinId) {
    AssertUtils::NotEmpty(characterSkinId, "characterSkinId");
    std::shared_ptr<Character> character = _characterProvider.Find(characterSkinId);
    if (character == nullptr) {
        throw InvalidOperationError(Format("Can't get character for skin {0}", *characterSkinId.Value()));
    }
    // Throws if the character doesn't have the skin, and in that case neither the save nor the
    // signal below happens.
    character->SkinSet().SelectSkin(characterSkinId);
    _gameStateStorage.Save();
    // Fired after the save, so observers react to a selection that has already been passed to the
    // storage.
    _signalObserver.Fire(CharacterSkinSelectedSignal{characterSkinId});
}

// Shared by CanObtainSkin and ObtainSkin so that they can't disagree. The result is nullptr if no
// character is found, if the skin isn't among those the character still lacks, or if the price
// can't be paid now.
std::shared_ptr<CharacterSkin> CharacterSkinService::FindObtainable(CharacterSkinId characterSkinId) {
    AssertUtils::NotEmpty(characterSkinId, "characterSkinId");
    std::shared_ptr<Character> character = _characterProvider.Find(characterSkinId);
    if (character == nullptr) return nullptr;
    for (const auto& skin : character->GetNotObtainedSkins()) {
        if (skin->Id() != characterSkinId) continue;
        // The game is built from the current state on each call, so the answer follows the present
        // inventory and shouldn't be kept for later.
        bool canPay = _priceModel.CanPayPrice(Game(_gameStateStorage.Get()).Inventory(), *skin->Price());
        return canPay ? skin : nullptr;
    }
    return nullptr;
}

bool CharacterSkinService::CanObtainSkin(CharacterSkinId characterSkinId) {
    return FindObtainable(characterSkinId) != nullptr;
}

// Repeats the whole check instead of relying on an earlier CanObtainSkin, as the inventory may
// have changed since. An empty id is caught by the assertion in FindObtainable.
void CharacterSkinService::ObtainSkin(CharacterSkinId characterSkinId) {
    std::shared_ptr<CharacterSkin> skin = FindObtainable(characterSkinId);
    if (skin == nullptr) {
        throw InvalidOperationError(Format("The character's skin {0} can't be obtained.", *characterSkinId.Value()));
    }
    Game game(_gameStateStorage.Get());
    auto content = std::make_shared<CharacterSkinContent>(characterSkinId);
    const std::string details(*characterSkinId.Value());
    // Payment and content work on the same game object. The callback captures the locals by
    // reference, so it must not be kept beyond this method.
    Purchase(_priceModel, game.Inventory(), *skin->Price(), [&] {
        _contentService.ApplyContent(game, content, {ResourceFlowEvent::ObtainSkin, details});
    });
    // Reached only when the purchase returns normally; an exception from it skips the save.
    _gameStateStorage.Save();
}

}  // namespace game
