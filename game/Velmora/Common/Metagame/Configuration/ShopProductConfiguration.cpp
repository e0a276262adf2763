/*
 * Finds the images of a shop product. Products are keyed by offer id, and both getters look up the
 * same config entry but return different sprite ids from it.
 */
#include "game/Velmora/Common/Metagame/Configuration/ShopProductConfiguration.h"

#include "game/Infrastructure/Installers/Binding.h"
#include "game/Velmora/Common/Metagame/Configuration/Data/GameConfig.h"
#include "game/Velmora/Common/Metagame/Configuration/Data/ShopProductConfig.h"

namespace game {

BINDING(ShopProductConfiguration) { builder.BindInterfacesTo<ShopProductConfiguration>(); }

SpriteAssetId ShopProductConfiguration::GetIconId(OfferId offerId) const {
    return Config().GetShopProductConfig(offerId).IconId;
}
SpriteAssetId ShopProductConfiguration::GetContentPreviewId(OfferId offerId) const {
    return Config().GetShopProductConfig(offerId).ContentPreviewId;
}

}  // namespace game
