#pragma once
#include "game/Velmora/Common/Metagame/Configuration/Data/ListScriptableObject.h"
#include "game/Velmora/Common/Metagame/Core/Ids.h"

namespace game {

struct ShopProductConfig {
    game::OfferId OfferId;
    SpriteAssetId IconId;
    SpriteAssetId ContentPreviewId;

    DESCRIBED(ShopProductConfig)
};
/// In the order of the shop.
struct ShopProductSetConfig : ListScriptableObject<ShopProductConfig> {
    DESCRIBED(ShopProductSetConfig)
};

}  // namespace game
