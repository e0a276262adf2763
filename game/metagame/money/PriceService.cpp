/*
 * Pays a price from the saved game's inventory by passing both to the price model.
 */
#include "game/metagame/money/PriceService.h"

#include "game/common/AssertUtils.h"
#include "game/common/Binding.h"
#include "game/metagame/entities/Game.h"
#include "game/metagame/money/IPriceModel.h"
#include "game/metagame/services/IGameStateStorage.h"

namespace game {

BINDING(PriceService) { builder.Bind<IPriceService, PriceService>(); }

PriceService::PriceService(IGameStateStorage* gameStateStorage, IPriceModel* priceModel)
    : _gameStateStorage(AssertUtils::NotNull(gameStateStorage, "gameStateStorage")),
      _priceModel(AssertUtils::NotNull(priceModel, "priceModel")) {}

PayResponse PriceService::TryPay(const IPrice& price) {
    // The state is fetched for each call, so a replaced one is noticed. The temporary Game lasts
    // until TryPayPrice has returned.
    return _priceModel.TryPayPrice(Game(_gameStateStorage.Get()).Inventory(), price);
}

}  // namespace game
