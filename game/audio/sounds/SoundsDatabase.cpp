#include "game/audio/sounds/SoundsDatabase.h"

namespace game {

DESCRIBE(SoundSettings, Key, BlockDuplicates, Volume, PitchRange, AudioMixerGroup, Is3D, DopplerLevel, Spread,
         MinDistance, MaxDistance, Clips)
DESCRIBE(SoundsDatabase, Sounds)

}  // namespace game
