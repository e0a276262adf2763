/*
 * Describes Stat by its Name and Value fields through DESCRIBE.
 */
#include "game/Velmora/Common/Metagame/Core/Stat.h"

namespace game {

DESCRIBE(Stat, Name, Value)

}  // namespace game
