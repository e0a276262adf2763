#include "game/metagame/core/Stat.h"

namespace game {

DESCRIBE(Stat, Name, Value)

}  // namespace game
