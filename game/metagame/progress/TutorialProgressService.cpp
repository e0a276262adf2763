/*
 * Records finished tutorial sequences and events in the saved game, each at most once through
 * these calls. Both lists are plain vectors searched from the start, and the state is fetched from
 * the storage on each call. Adding an event also fires a signal to observers.
 */
#include "game/metagame/progress/TutorialProgressService.h"

#include <algorithm>

#include "game/common/AssertUtils.h"
#include "game/common/Binding.h"
#include "game/metagame/entities/ISignalObserver.h"
#include "game/metagame/entities/MetagameSignals.h"
#include "game/metagame/services/IGameStateStorage.h"
#include "game/metagame/state/GameState.h"

namespace game {

BINDING(TutorialProgressService) { builder.Bind<ITutorialProgressService, TutorialProgressService>(); }

namespace {

// Takes the value as its own type so that a string view can be compared with stored strings
// without building a new string.
template <class T, class Value> bool Contains(const std::vector<T>& list, const Value& value) {
    return std::find(list.begin(), list.end(), value) != list.end();
}

}  // namespace

TutorialProgressService::TutorialProgressService(IGameStateStorage* gameStateStorage, ISignalObserver* signalObserver)
    : _gameStateStorage(AssertUtils::NotNull(gameStateStorage, "gameStateStorage")), _signalObserver(*signalObserver) {}

const std::vector<std::string>& TutorialProgressService::GetCompletedSequences() {
    return _gameStateStorage.Get()->TutorialProgress.CompletedSequences;
}
void TutorialProgressService::CompleteSequence(std::string_view name) {
    AssertUtils::NotEmpty(name, "sequenceName");
    std::vector<std::string>& completed = _gameStateStorage.Get()->TutorialProgress.CompletedSequences;
    // std::string converts from a view only explicitly, so emplace_back works here where push_back
    // would not compile.
    if (!Contains(completed, name)) completed.emplace_back(name);
    _gameStateStorage.Save();
}

bool TutorialProgressService::HasEvent(TutorialEventId id) {
    return Contains(_gameStateStorage.Get()->TutorialProgress.CompletedEvents, id);
}
void TutorialProgressService::AddEvent(TutorialEventId id) {
    if (!HasEvent(id)) _gameStateStorage.Get()->TutorialProgress.CompletedEvents.push_back(id);
    _gameStateStorage.Save();
    // Fired after the event is stored, so an observer that asks HasEvent gets true. It also fires
    // for an event that was already there.
    _signalObserver.Fire(UpdateTutorialSignal{});
}

}  // namespace game
