/*
 * Reads from the game config which offers the shop sells.
 */
#include "game/metagame/shop/ShopConfiguration.h"

#include "game/common/Binding.h"
#include "game/metagame/configuration/data/GameConfig.h"
#include "game/metagame/shop/ShopProductConfig.h"

namespace game {

BINDING(ShopConfiguration) { builder.BindInterfacesTo<ShopConfiguration>(); }

// Ids come in config order; an empty product set gives an empty list, and a repeated offer id
// stays repeated.
std::vector<OfferId> ShopConfiguration::GetAllProducts() const {
    std::vector<OfferId> offers;
    for (const ShopProductConfig& product : *Config().ShopProductSet) offers.push_back(product.OfferId);
    return offers;
}

}  // namespace game
