/*
 * Takes a price from the player's inventory. It joins the stored game state to the price model,
 * which decides on the payment and gives the response.
 */
#include "game/Velmora/Common/Metagame/Services/PriceService.h"

#include "game/Infrastructure/Installers/Binding.h"
#include "game/Velmora/Common/Metagame/Entities/Game.h"
#include "game/Velmora/Common/Metagame/Entities/IPriceModel.h"
#include "game/Velmora/Common/Metagame/Services/IGameStateStorage.h"
#include "game/Velmora/Common/Metagame/Utils/AssertUtils.h"

namespace game {

BINDING(PriceService) { builder.Bind<IPriceService, PriceService>(); }

PriceService::PriceService(IGameStateStorage* gameStateStorage, IPriceModel* priceModel)
    : _gameStateStorage(AssertUtils::NotNull(gameStateStorage, "gameStateStorage")),
      _priceModel(AssertUtils::NotNull(priceModel, "priceModel")) {}

// Calls no save itself, so a caller that needs the payment stored has to see to that.
PayResponse PriceService::TryPay(const IPrice& price) {
    return _priceModel.TryPayPrice(Game(_gameStateStorage.Get()).Inventory(), price);
}

}  // namespace game
