#pragma once
#include "game/common/Ids.h"
#include "game/metagame/configuration/data/ListScriptableObject.h"

namespace game {

struct ShopProductConfig {
    game::OfferId OfferId;
    SpriteAssetId IconId;
    SpriteAssetId ContentPreviewId;

    DESCRIBED(ShopProductConfig)
};
/// The shop's products, in the order shown.
struct ShopProductSetConfig : ListScriptableObject<ShopProductConfig> {
    DESCRIBED(ShopProductSetConfig)
};

}  // namespace game
