/*
 * Finds the icon and the content preview of a shop product, both from the config entry with the
 * given offer id.
 */
#include "game/metagame/shop/ShopProductConfiguration.h"

#include "game/common/Binding.h"
#include "game/metagame/configuration/data/GameConfig.h"
#include "game/metagame/shop/ShopProductConfig.h"

namespace game {

BINDING(ShopProductConfiguration) { builder.BindInterfacesTo<ShopProductConfiguration>(); }

// Goes through Config() on each call, so no product entry is kept here.
SpriteAssetId ShopProductConfiguration::GetIconId(OfferId offerId) const {
    return Config().GetShopProductConfig(offerId).IconId;
}
SpriteAssetId ShopProductConfiguration::GetContentPreviewId(OfferId offerId) const {
    return Config().GetShopProductConfig(offerId).ContentPreviewId;
}

}  // namespace game
