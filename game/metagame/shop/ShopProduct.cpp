/*
 * Joins an offer with the shop configuration: the id and price come from the offer, while both
 * sprites are looked up by that id.
 */
#include "game/metagame/shop/ShopProduct.h"

#include "game/common/AssertUtils.h"
#include "game/metagame/shop/IShopProductConfiguration.h"

namespace game {

ShopProduct::ShopProduct(Offer offer, const IShopProductConfiguration* shopProductConfiguration)
    : _offer(std::move(offer)),
      _shopProductConfiguration(AssertUtils::NotNull(shopProductConfiguration, "shopProductConfiguration")) {}

// Asks the configuration on each call; the product caches no sprite id.
SpriteAssetId ShopProduct::IconId() const { return _shopProductConfiguration.GetIconId(OfferId()); }
SpriteAssetId ShopProduct::ContentPreviewId() const { return _shopProductConfiguration.GetContentPreviewId(OfferId()); }

}  // namespace game
