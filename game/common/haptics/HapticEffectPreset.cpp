#include "game/common/haptics/HapticEffectPreset.h"

namespace game {

DESCRIBE(HapticEffectPlatformPreset, IsEnabled, HapticClip, HapticPreset)
DESCRIBE(HapticEffectPreset, IsEnabled, AndroidPreset, IosPreset)

}  // namespace game
