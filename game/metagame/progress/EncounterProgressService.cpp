/*
 * Counts started and completed encounters: the provider wraps the counters in the game state, and
 * the service changes them through that wrapper and then saves, which the wrapper doesn't do.
 */
#include "game/metagame/progress/EncounterProgressService.h"

#include "game/common/Binding.h"
#include "game/metagame/entities/Game.h"
#include "game/metagame/money/ResourceFlowEvent.h"
#include "game/metagame/progress/ActivityProgress.h"
#include "game/metagame/services/IGameStateStorage.h"
#include "game/metagame/shop/IContentService.h"

namespace game {

BINDING(EncounterProgressProvider) { builder.Bind<IEncounterProgressProvider, EncounterProgressProvider>(); }
BINDING(EncounterProgressService) { builder.Bind<IEncounterProgressService, EncounterProgressService>(); }

EncounterProgress EncounterProgressProvider::Get() {
    const std::shared_ptr<GameState>& state = _gameStateStorage.Get();
    // The pointer leads to a part of the state but shares ownership of the whole, so the state
    // lives as long as the wrapper and changes go straight into it.
    return EncounterProgress({state, &state->EncounterProgress});
}
int EncounterProgressProvider::GetCompletedEncounterAmount() {
    return _gameStateStorage.Get()->EncounterProgress.CompleteAmount;
}

int EncounterProgressService::CurrentEncounterActivationId() { return _encounterProgressProvider.Get().ActivationId(); }
void EncounterProgressService::ActivateEncounter() {
    _encounterProgressProvider.Get().ActivateEncounter();
    _gameStateStorage.Save();
}
void EncounterProgressService::CompleteEncounter(const std::vector<std::shared_ptr<IContent>>& reward) {
    Game game(_gameStateStorage.Get());
    _encounterProgressProvider.Get().CompleteEncounter();
    _contentService.ApplyContent(game, reward, {ResourceFlowEvent::CompleteEncounter, ""});
    // Comes last, so that one save covers both the count and the reward.
    _gameStateStorage.Save();
}

}  // namespace game
