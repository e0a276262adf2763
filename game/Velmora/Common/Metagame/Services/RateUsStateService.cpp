/*
 * Remembers in the saved game state whether the player has sent a rating.
 */
#include "game/Velmora/Common/Metagame/Services/RateUsStateService.h"

#include "game/Infrastructure/Installers/Binding.h"
#include "game/Velmora/Common/Metagame/Services/IGameStateStorage.h"
#include "game/Velmora/Common/Metagame/State/GameState.h"
#include "game/Velmora/Common/Metagame/Utils/AssertUtils.h"

namespace game {

BINDING(RateUsStateService) { builder.Bind<IRateUsStateService, RateUsStateService>(); }

RateUsStateService::RateUsStateService(IGameStateStorage* gameStateStorage)
    : _gameStateStorage(AssertUtils::NotNull(gameStateStorage, "gameStateStorage")) {}

bool RateUsStateService::IsRatingSend() { return _gameStateStorage.Get()->RateUs.IsRatingSend; }

// Saves at once, so the answer outlasts the session. Calling it again leaves the flag true, and
// nothing in this class clears it.
void RateUsStateService::SendRating() {
    _gameStateStorage.Get()->RateUs.IsRatingSend = true;
    _gameStateStorage.Save();
}

}  // namespace game
