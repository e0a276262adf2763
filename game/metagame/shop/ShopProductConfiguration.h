/*
 * Declares the sprite lookup, keyed by offer id, that ShopProduct uses through the interface
 * whenever one of its sprite ids is requested.
 */
#pragma once
#include "engine/container/Implements.h"
#include "game/metagame/configuration/ConfigurationReader.h"
#include "game/metagame/shop/IShopProductConfiguration.h"

namespace game {

// Holds no fields of its own beyond what its bases bring.
class ShopProductConfiguration final : public Implements<IShopProductConfiguration>, ConfigurationReader {
public:
    explicit ShopProductConfiguration(IGameConfigProvider* gameConfigProvider)
        : ConfigurationReader(gameConfigProvider) {}

    SpriteAssetId GetIconId(OfferId offerId) const override;
    SpriteAssetId GetContentPreviewId(OfferId offerId) const override;
};

}  // namespace game
