/*
 * Tracks free play events in the saved game state. The provider builds a progress entity over the
 * stored data for each request, and the service changes the data through it. Each change is
 * followed by a save, while the reading methods leave the storage as it is.
 */
#include "game/Velmora/Common/Metagame/Services/FreePlayEventsProgressService.h"

#include "game/Infrastructure/Installers/Binding.h"
#include "game/Velmora/Common/Metagame/Entities/ActivityProgress.h"
#include "game/Velmora/Common/Metagame/Services/IGameStateStorage.h"
#include "game/Velmora/Common/Metagame/State/GameState.h"

namespace game {

BINDING(FreePlayEventsProgressProvider) {
    builder.Bind<IFreePlayEventsProgressProvider, FreePlayEventsProgressProvider>();
}
BINDING(FreePlayEventsProgressService) {
    builder.Bind<IFreePlayEventsProgressService, FreePlayEventsProgressService>();
}

FreePlayEventsProgress FreePlayEventsProgressProvider::Get() {
    // The entity gets the state together with a pointer to its progress part, so it works on the
    // stored data.
    const std::shared_ptr<GameState>& state = _gameStateStorage.Get();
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
// Records the completion and saves; no reward is applied here.
void FreePlayEventsProgressService::CompleteFreePlayEvent() {
    _freePlayEventsProgressProvider.Get().CompleteFreePlayEvent();
    _gameStateStorage.Save();
}

}  // namespace game
