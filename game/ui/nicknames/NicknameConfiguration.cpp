#include "game/ui/nicknames/NicknameConfiguration.h"

namespace game {

DESCRIBE(NicknameConfiguration, unitHealthOffset, showPlayerName, nameSet)

}  // namespace game
