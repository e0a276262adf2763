/*
 * Names the Items field of NickNamesConfig for the DESCRIBE macro.
 */
#include "game/Settings/NickNamesConfig.h"

namespace game {

DESCRIBE(NickNamesConfig, Items)

}  // namespace game
