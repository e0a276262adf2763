#include "game/audio/SoundKey.h"

namespace game {

DESCRIBE(SoundKey, Key)

}  // namespace game
