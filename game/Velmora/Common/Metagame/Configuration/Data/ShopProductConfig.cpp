#include "game/Velmora/Common/Metagame/Configuration/Data/ShopProductConfig.h"

namespace game {

DESCRIBE(ShopProductConfig, OfferId, IconId, ContentPreviewId)
DESCRIBE(ShopProductSetConfig, Items)

}  // namespace game
