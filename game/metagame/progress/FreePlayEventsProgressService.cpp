/*
 * Counts the free play events that were started and completed, with a provider that reaches the
 * counters in the game state and a service that changes them and saves.
 */
#include "game/metagame/progress/FreePlayEventsProgressService.h"

#include "game/common/Binding.h"
#include "game/metagame/progress/ActivityProgress.h"
#include "game/metagame/services/IGameStateStorage.h"
#include "game/metagame/state/GameState.h"

namespace game {

BINDING(FreePlayEventsProgressProvider) {
    builder.Bind<IFreePlayEventsProgressProvider, FreePlayEventsProgressProvider>();
}
BINDING(FreePlayEventsProgressService) {
    builder.Bind<IFreePlayEventsProgressService, FreePlayEventsProgressService>();
}

FreePlayEventsProgress FreePlayEventsProgressProvider::Get() {
    const std::shared_ptr<GameState>& state = _gameStateStorage.Get();
    // Shares ownership of the whole state while pointing at one part of it, so that part can't go
    // away while it is in use.
    return FreePlayEventsProgress({state, &state->FreePlayEventsProgress});
}
int FreePlayEventsProgressProvider::GetCompletedFreePlayEventsAmount() {
    return _gameStateStorage.Get()->FreePlayEventsProgress.CompleteAmount;
}

int FreePlayEventsProgressService::CurrentFreePlayEventActivationId() {
    return _freePlayEventsProgressProvider.Get().ActivationId();
}
void FreePlayEventsProgressService::ActivateFreePlayEvent() {
    _freePlayEventsProgressProvider.Get().ActivateFreePlayEvent();
    _gameStateStorage.Save();
}
void FreePlayEventsProgressService::CompleteFreePlayEvent() {
    // Raises the completed count alone, so the activation id stays the same; no reward is
    // involved.
    _freePlayEventsProgressProvider.Get().CompleteFreePlayEvent();
    _gameStateStorage.Save();
}

}  // namespace game
