#include "game/ui/nicknames/NickNamesConfig.h"

namespace game {

DESCRIBE(NickNamesConfig, Items)

}  // namespace game
