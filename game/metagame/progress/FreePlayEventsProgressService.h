/*
 * Declares two classes that work over the same game state storage: one answers questions about
 * free play events, the other takes the steps of activating and completing them. The second also
 * holds the first's interface, so it can read progress through it.
 */
#pragma once
#include "engine/container/Implements.h"
#include "game/metagame/progress/IFreePlayEventsProgressService.h"

namespace game {
using namespace engine;

class IGameStateStorage;

class FreePlayEventsProgressProvider final : public Implements<IFreePlayEventsProgressProvider> {
public:
    // The pointer is dereferenced here, so it must not be null, and the storage must outlive this
    // object.
    explicit FreePlayEventsProgressProvider(IGameStateStorage* gameStateStorage)
        : _gameStateStorage(*gameStateStorage) {}
    FreePlayEventsProgress Get() override;
    int GetCompletedFreePlayEventsAmount() override;

private:
    IGameStateStorage& _gameStateStorage;
};

class FreePlayEventsProgressService final : public Implements<IFreePlayEventsProgressService> {
public:
    // Neither pointer may be null. Only references are kept, so the service owns neither object.
    FreePlayEventsProgressService(IGameStateStorage* gameStateStorage,
                                  IFreePlayEventsProgressProvider* freePlayEventsProgressProvider)
        : _gameStateStorage(*gameStateStorage), _freePlayEventsProgressProvider(*freePlayEventsProgressProvider) {}
    int CurrentFreePlayEventActivationId() override;
    void ActivateFreePlayEvent() override;
    void CompleteFreePlayEvent() override;

private:
    IGameStateStorage& _gameStateStorage;
    IFreePlayEventsProgressProvider& _freePlayEventsProgressProvider;
};

}  // namespace game
