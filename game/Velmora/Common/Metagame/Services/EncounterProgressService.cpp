/*
 * Tracks encounters in the saved game state. The provider wraps the stored progress in an entity
 * for each request, and the service changes it through that entity and then saves. Nothing is
 * cached between calls, so both classes work on whatever state the storage holds at that moment.
 */
#include "game/Velmora/Common/Metagame/Services/EncounterProgressService.h"

#include "game/Features/ResourceFlow/ResourceFlowEvent.h"
#include "game/Infrastructure/Installers/Binding.h"
#include "game/Velmora/Common/Metagame/Entities/ActivityProgress.h"
#include "game/Velmora/Common/Metagame/Entities/Game.h"
#include "game/Velmora/Common/Metagame/Services/IContentService.h"
#include "game/Velmora/Common/Metagame/Services/IGameStateStorage.h"

namespace game {

BINDING(EncounterProgressProvider) { builder.Bind<IEncounterProgressProvider, EncounterProgressProvider>(); }
BINDING(EncounterProgressService) { builder.Bind<IEncounterProgressService, EncounterProgressService>(); }

EncounterProgress EncounterProgressProvider::Get() {
    const std::shared_ptr<GameState>& state = _gameStateStorage.Get();
    return EncounterProgress({state, &state->EncounterProgress});
}
// Reads the counter straight from the state, since a plain number needs no entity around it.
int EncounterProgressProvider::GetCompletedEncounterAmount() {
    return _gameStateStorage.Get()->EncounterProgress.CompleteAmount;
}

int EncounterProgressService::CurrentEncounterActivationId() { return _encounterProgressProvider.Get().ActivationId(); }
void EncounterProgressService::ActivateEncounter() {
    _encounterProgressProvider.Get().ActivateEncounter();
    _gameStateStorage.Save();
}
// Marks the encounter complete and applies the reward first, so that one save covers both.
void EncounterProgressService::CompleteEncounter(const std::vector<std::shared_ptr<IContent>>& reward) {
    Game game(_gameStateStorage.Get());
    _encounterProgressProvider.Get().CompleteEncounter();
    _contentService.ApplyContent(game, reward, {ResourceFlowEvent::CompleteEncounter, ""});
    _gameStateStorage.Save();
}

}  // namespace game
