/*
 * Keeps one flag in the saved game that tells whether the rating request was answered. Both
 * methods need an existing game, and sending again changes nothing but asks for another save.
 */
#include "game/metagame/services/RateUsStateService.h"

#include "game/common/AssertUtils.h"
#include "game/common/Binding.h"
#include "game/metagame/services/IGameStateStorage.h"
#include "game/metagame/state/GameState.h"

namespace game {

BINDING(RateUsStateService) { builder.Bind<IRateUsStateService, RateUsStateService>(); }

RateUsStateService::RateUsStateService(IGameStateStorage* gameStateStorage)
    : _gameStateStorage(AssertUtils::NotNull(gameStateStorage, "gameStateStorage")) {}

bool RateUsStateService::IsRatingSend() { return _gameStateStorage.Get()->RateUs.IsRatingSend; }

void RateUsStateService::SendRating() {
    _gameStateStorage.Get()->RateUs.IsRatingSend = true;
    _gameStateStorage.Save();
}

}  // namespace game
