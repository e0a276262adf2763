/*
 * Declares the service for choosing and buying skins. It holds no state of its own: the game state
 * comes from the storage on demand, and the characters come from the provider.
 */
#pragma once
#include <memory>

#include "engine/container/Implements.h"
#include "game/metagame/heroes/ICharacterSkinService.h"

namespace game {
using namespace engine;

class CharacterSkin;
class ICharacterProvider;
class IContentService;
class IGameStateStorage;
class IPriceModel;
class ISignalObserver;

class CharacterSkinService final : public Implements<ICharacterSkinService> {
public:
    CharacterSkinService(IGameStateStorage* gameStateStorage, ICharacterProvider* characterProvider,
                         IPriceModel* priceModel, IContentService* contentService, ISignalObserver* signalObserver);

    bool CanSelectSkin(CharacterSkinId characterSkinId) override;
    void SelectSkin(CharacterSkinId characterSkinId) override;
    bool CanObtainSkin(CharacterSkinId characterSkinId) override;
    // Throws InvalidOperationError where CanObtainSkin gives false, so callers should ask that
    // first.
    void ObtainSkin(CharacterSkinId characterSkinId) override;

private:
    std::shared_ptr<CharacterSkin> FindObtainable(CharacterSkinId characterSkinId);  // nullptr: can't be bought now

    // The collaborators are references that the service doesn't own; they are checked for null in
    // the constructor and must outlive it.
    IGameStateStorage& _gameStateStorage;
    ICharacterProvider& _characterProvider;
    IPriceModel& _priceModel;
    IContentService& _contentService;
    ISignalObserver& _signalObserver;
};

}  // namespace game
