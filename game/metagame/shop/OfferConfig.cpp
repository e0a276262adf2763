#include "game/metagame/shop/OfferConfig.h"

namespace game {

DESCRIBE(OfferConfig, Id, IsConstant, ContentPackId, Price)
DESCRIBE(OfferSetConfig, Items)

}  // namespace game
