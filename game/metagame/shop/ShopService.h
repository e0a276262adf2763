/*
 * Declares the service that turns configured offer ids into ShopProduct values. It stores nothing
 * but references to its collaborators, so each call starts from the current state.
 */
#pragma once
#include "engine/container/Implements.h"
#include "game/metagame/shop/IShopService.h"

namespace game {

class IGameStateStorage;
class IShopConfiguration;

class ShopService final : public Implements<IShopService> {
public:
    ShopService(IGameStateStorage* gameStateStorage, IShopConfiguration* shopConfiguration,
                IShopProductConfiguration* shopProductConfiguration, IOfferConfiguration* offerConfiguration,
                IDateTimeProvider* dateTimeProvider);
    std::vector<ShopProduct> GetProducts() override;

private:
    // These references are not owned: the objects passed to the constructor must outlive the
    // service.
    IGameStateStorage& _gameStateStorage;
    IShopConfiguration& _shopConfiguration;
    IShopProductConfiguration& _shopProductConfiguration;
    IOfferConfiguration& _offerConfiguration;
    IDateTimeProvider& _dateTimeProvider;
};

}  // namespace game
