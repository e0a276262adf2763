#include "game/Features/Nicknames/NicknameConfiguration.h"

namespace game {

DESCRIBE(NicknameConfiguration, unitHealthOffset, showPlayerName, nameSet)

}  // namespace game
