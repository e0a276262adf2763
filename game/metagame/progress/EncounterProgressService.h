/*
 * Declares the two halves of the encounter progress: a provider that reaches the counters and a
 * service that changes them, applies rewards and saves.
 */
#pragma once
#include "engine/container/Implements.h"
#include "game/metagame/progress/IEncounterProgressService.h"

namespace game {
using namespace engine;

class IContentService;
class IGameStateStorage;

// Depends on the storage alone, so a class that just needs the count, such as
// ActivityStatsProvider, can do without the content service.
class EncounterProgressProvider final : public Implements<IEncounterProgressProvider> {
public:
    explicit EncounterProgressProvider(IGameStateStorage* gameStateStorage) : _gameStateStorage(*gameStateStorage) {}
    EncounterProgress Get() override;
    int GetCompletedEncounterAmount() override;

private:
    IGameStateStorage& _gameStateStorage;
};

class EncounterProgressService final : public Implements<IEncounterProgressService> {
public:
    EncounterProgressService(IGameStateStorage* gameStateStorage, IContentService* contentService,
                             IEncounterProgressProvider* encounterProgressProvider)
        : _gameStateStorage(*gameStateStorage),
          _contentService(*contentService),
          _encounterProgressProvider(*encounterProgressProvider) {}
    // The number of activations serves as the id: if it is 4, the next ActivateEncounter makes it
    // 5, and completing an encounter leaves it alone.
    int CurrentEncounterActivationId() override;
    void ActivateEncounter() override;
    void CompleteEncounter(const std::vector<std::shared_ptr<IContent>>& reward) override;

private:
    IGameStateStorage& _gameStateStorage;
    IContentService& _contentService;
    IEncounterProgressProvider& _encounterProgressProvider;
};

}  // namespace game
