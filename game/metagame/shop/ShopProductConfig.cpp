/*
 * Names the fields by which both config structs are described.
 */
#include "game/metagame/shop/ShopProductConfig.h"

namespace game {

DESCRIBE(ShopProductConfig, OfferId, IconId, ContentPreviewId)
DESCRIBE(ShopProductSetConfig, Items)

}  // namespace game
