#include "game/Velmora/Common/Metagame/Configuration/Data/OfferConfig.h"

namespace game {

DESCRIBE(OfferConfig, Id, IsConstant, ContentPackId, Price)
DESCRIBE(OfferSetConfig, Items)

}  // namespace game
