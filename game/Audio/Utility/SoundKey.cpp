#include "game/Audio/Utility/SoundKey.h"

namespace game {

DESCRIBE(SoundKey, Key)

}  // namespace game
