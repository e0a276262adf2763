/*
 * Declares the config-backed list of shop offers that ShopService walks to build its products.
 */
#pragma once
#include "engine/container/Implements.h"
#include "game/metagame/configuration/ConfigurationReader.h"
#include "game/metagame/shop/IShopConfiguration.h"

namespace game {

// ConfigurationReader is a private base, so outside code can't convert to it.
class ShopConfiguration final : public Implements<IShopConfiguration>, ConfigurationReader {
public:
    explicit ShopConfiguration(IGameConfigProvider* gameConfigProvider) : ConfigurationReader(gameConfigProvider) {}

    std::vector<OfferId> GetAllProducts() const override;
};

}  // namespace game
