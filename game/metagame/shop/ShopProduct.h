/*
 * Declares a product that holds its own Offer but only refers to the configuration that supplies
 * its sprites.
 */
#pragma once
#include "game/metagame/shop/Offer.h"

namespace game {

class IShopProductConfiguration;

/// An offer as the shop shows it.
class ShopProduct {
public:
    ShopProduct(Offer offer, const IShopProductConfiguration* shopProductConfiguration);

    game::OfferId OfferId() const { return _offer.Id(); }
    std::shared_ptr<IPrice> Price() const { return _offer.Price(); }
    SpriteAssetId IconId() const;
    SpriteAssetId ContentPreviewId() const;

private:
    Offer _offer;
    // Kept as a reference, so the configuration must outlive each product and its copies.
    const IShopProductConfiguration& _shopProductConfiguration;
};

}  // namespace game
