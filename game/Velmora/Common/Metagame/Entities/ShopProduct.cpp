/*
 * Extends an offer with its shop images, which are found in the configuration by the offer's id.
 */
#include "game/Velmora/Common/Metagame/Entities/ShopProduct.h"

#include "game/Velmora/Common/Metagame/Configuration/IShopProductConfiguration.h"
#include "game/Velmora/Common/Metagame/Utils/AssertUtils.h"

namespace game {

// The offer is taken by value and moved in, while the configuration is only referenced and must
// outlive the product.
ShopProduct::ShopProduct(Offer offer, const IShopProductConfiguration* shopProductConfiguration)
    : _offer(std::move(offer)),
      _shopProductConfiguration(AssertUtils::NotNull(shopProductConfiguration, "shopProductConfiguration")) {}

SpriteAssetId ShopProduct::IconId() const { return _shopProductConfiguration.GetIconId(OfferId()); }
SpriteAssetId ShopProduct::ContentPreviewId() const { return _shopProductConfiguration.GetContentPreviewId(OfferId()); }

}  // namespace game
