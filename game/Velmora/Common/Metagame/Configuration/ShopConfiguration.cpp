/*
 * Lists the offers sold in the shop by walking the configured product set.
 */
#include "game/Velmora/Common/Metagame/Configuration/ShopConfiguration.h"

#include "game/Infrastructure/Installers/Binding.h"
#include "game/Velmora/Common/Metagame/Configuration/Data/GameConfig.h"
#include "game/Velmora/Common/Metagame/Configuration/Data/ShopProductConfig.h"

namespace game {

BINDING(ShopConfiguration) { builder.BindInterfacesTo<ShopConfiguration>(); }

// The result follows the order of the set, and an offer used by two products appears twice.
std::vector<OfferId> ShopConfiguration::GetAllProducts() const {
    std::vector<OfferId> offers;
    for (const ShopProductConfig& product : *Config().ShopProductSet) offers.push_back(product.OfferId);
    return offers;
}

}  // namespace game
