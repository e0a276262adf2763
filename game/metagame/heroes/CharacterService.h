/*
 * Declares the service for player actions on characters, from selection and upgrades to purchase
 * and the removal of temporary ones.
 */
#pragma once
#include "engine/container/Implements.h"
#include "game/metagame/heroes/ICharacterService.h"

namespace game {
using namespace engine;

class CharacterSet;
class Game;
class IContentService;
class ICharacterSetFactory;
class IGameStateStorage;
class IPrice;
class IPriceModel;
class IResourceModel;
class ISignalObserver;

class CharacterService final : public Implements<ICharacterService> {
public:
    CharacterService(IGameStateStorage* gameStateStorage, ICharacterSetFactory* characterSetFactory,
                     IPriceModel* priceModel, IResourceModel* resourceModel, IContentService* contentService,
                     ISignalObserver* signalObserver);

    bool CanSelect(CharacterId characterId) override;
    void Select(CharacterId characterId) override;
    std::shared_ptr<Character> GetSelected() override;
    bool CanLevelUp(CharacterId characterId) override;
    // Pays, raises the level, saves and then fires a signal; throws when the character is not in
    // the set.
    void LevelUp(CharacterId characterId) override;
    bool CanObtain(CharacterId characterId) override;
    // Throws if the character is already in the set, where a temporary one counts as well.
    void Obtain(CharacterId characterId) override;
    bool CanUnlockNext() override;
    bool CanUnlock(const ResourcePrice& unlockPrice) override;
    void UnlockNext() override {}
    void Unlock(CharacterId characterId, const ResourcePrice& unlockPrice) override;
    void ApplyUnlockBoost() override;
    void ApplyUnlockBoost(const CharacterParts& characterParts) override;
    void RemoveAllTemporary() override;

private:
    // A new view over the stored state on each call. Edits through it reach that state but need a
    // Save() afterwards.
    CharacterSet Characters();
    // Grants one character as content against the price and saves; the reason travels with the
    // content.
    void Buy(CharacterId characterId, const IPrice& price, const char* reason);

    IGameStateStorage& _gameStateStorage;
    ICharacterSetFactory& _characterSetFactory;
    IPriceModel& _priceModel;
    IResourceModel& _resourceModel;
    IContentService& _contentService;
    ISignalObserver& _signalObserver;
};

}  // namespace game
