/*
 * Describes the cash icon entry and the list of such entries.
 */
#include "game/metagame/districts/CashIconConfig.h"

namespace game {

DESCRIBE(CashIconConfig, IconId, MinAmount)
DESCRIBE(CashIconSetConfig, Items)

}  // namespace game
