#include "game/Velmora/Common/Metagame/Configuration/ShopProductConfiguration.h"

#include "game/Velmora/Common/Metagame/Configuration/Data/GameConfig.h"
#include "game/Velmora/Common/Metagame/Configuration/Data/ShopProductConfig.h"

namespace game {

SpriteAssetId ShopProductConfiguration::GetIconId(OfferId offerId) const {
    return Config().GetShopProductConfig(offerId).IconId;
}
SpriteAssetId ShopProductConfiguration::GetContentPreviewId(OfferId offerId) const {
    return Config().GetShopProductConfig(offerId).ContentPreviewId;
}

}  // namespace game
