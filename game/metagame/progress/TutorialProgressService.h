/*
 * Declares the service for tutorial progress.
 */
#pragma once
#include "engine/container/Implements.h"
#include "game/metagame/progress/ITutorialProgressService.h"

namespace game {
using namespace engine;

class IGameStateStorage;
class ISignalObserver;

class TutorialProgressService final : public Implements<ITutorialProgressService> {
public:
    TutorialProgressService(IGameStateStorage* gameStateStorage, ISignalObserver* signalObserver);
    // Refers to the live saved list: CompleteSequence may reallocate it, so do not keep iterators
    // across that call.
    const std::vector<std::string>& GetCompletedSequences() override;
    void CompleteSequence(std::string_view name) override;
    bool HasEvent(TutorialEventId id) override;
    void AddEvent(TutorialEventId id) override;

private:
    IGameStateStorage& _gameStateStorage;
    // Not owned and not checked for null by the constructor.
    ISignalObserver& _signalObserver;
};

}  // namespace game
