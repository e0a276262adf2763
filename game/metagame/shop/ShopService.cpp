/*
 * Builds the list of products the shop offers. The shop configuration decides which offers appear
 * and in what order, an OfferSet over the current game state supplies each offer, and each product
 * then gets its sprites from the product configuration.
 */
#include "game/metagame/shop/ShopService.h"

#include "game/common/AssertUtils.h"
#include "game/common/Binding.h"
#include "game/metagame/services/IGameStateStorage.h"
#include "game/metagame/shop/IShopConfiguration.h"
#include "game/metagame/shop/OfferSet.h"
#include "game/metagame/state/GameState.h"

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

std::vector<ShopProduct> ShopService::GetProducts() {
    const std::shared_ptr<GameState>& state = _gameStateStorage.Get();
    // The first argument pairs the state pointer with the address of its OfferSet member, so the
    // offers work on the live state while sharing ownership of the whole GameState.
    OfferSet offers({state, &state->OfferSet}, &_offerConfiguration, &_dateTimeProvider);
    std::vector<ShopProduct> products;
    for (OfferId offerId : _shopConfiguration.GetAllProducts()) {
        // The product keeps a reference to this configuration, not a copy.
        products.emplace_back(offers.Get(offerId), &_shopProductConfiguration);
    }
    return products;
}

}  // namespace game
