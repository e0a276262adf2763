#pragma once
#include "game/common/Ids.h"

namespace game {

class IShopProductConfiguration {
public:
    virtual ~IShopProductConfiguration() = default;
    virtual SpriteAssetId GetIconId(OfferId offerId) const = 0;
    virtual SpriteAssetId GetContentPreviewId(OfferId offerId) const = 0;
};

}  // namespace game
