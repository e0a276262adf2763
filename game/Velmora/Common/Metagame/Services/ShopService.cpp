/*
 * Lists the shop's products. The shop configuration gives the offer ids, an offer set over the
 * current game state turns each id into an offer, and the offer is joined with the product
 * configuration.
 */
#include "game/Velmora/Common/Metagame/Services/ShopService.h"

#include "game/Infrastructure/Installers/Binding.h"
#include "game/Velmora/Common/Metagame/Configuration/IShopConfiguration.h"
#include "game/Velmora/Common/Metagame/Entities/OfferSet.h"
#include "game/Velmora/Common/Metagame/Services/IGameStateStorage.h"
#include "game/Velmora/Common/Metagame/State/GameState.h"
#include "game/Velmora/Common/Metagame/Utils/AssertUtils.h"

namespace game {

BINDING(ShopService) { builder.Bind<IShopService, ShopService>(); }

ShopService::ShopService(IGameStateStorage* gameStateStorage, IShopConfiguration* shopConfiguration,
                         IShopProductConfiguration* shopProductConfiguration, IOfferConfiguration* offerConfiguration,
                         IDateTimeProvider* dateTimeProvider)
    : _gameStateStorage(AssertUtils::NotNull(gameStateStorage, "gameStateStorage")),
      _shopConfiguration(AssertUtils::NotNull(shopConfiguration, "shopConfiguration")),
      _shopProductConfiguration(AssertUtils::NotNull(shopProductConfiguration, "shopProductConfiguration")),
      _offerConfiguration(AssertUtils::NotNull(offerConfiguration, "offerConfiguration")),
      _dateTimeProvider(AssertUtils::NotNull(dateTimeProvider, "dateTimeProvider")) {}

// Builds the whole list anew for each call, so it follows the state as it is now. The products
// come in the order of the configuration, and an id listed there twice gives two products.
std::vector<ShopProduct> ShopService::GetProducts() {
    const std::shared_ptr<GameState>& state = _gameStateStorage.Get();
    // One set serves the whole loop, so all offers are read from the same state.
    OfferSet offers({state, &state->OfferSet}, &_offerConfiguration, &_dateTimeProvider);
    std::vector<ShopProduct> products;
    for (OfferId offerId : _shopConfiguration.GetAllProducts()) {
        products.emplace_back(offers.Get(offerId), &_shopProductConfiguration);
    }
    return products;
}

}  // namespace game
