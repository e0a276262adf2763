#include "game/Velmora/Common/Metagame/Configuration/Data/Progressions/CashIconConfig.h"

namespace game {

DESCRIBE(CashIconConfig, IconId, MinAmount)
DESCRIBE(CashIconSetConfig, Items)

}  // namespace game
