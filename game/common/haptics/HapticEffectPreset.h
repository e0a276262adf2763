#pragma once
#include <string>

#include "engine/base/Type.h"

namespace game {
using namespace engine;

struct HapticEffectPlatformPreset {
    bool IsEnabled = false;
    std::string HapticClip;    // empty: none
    std::string HapticPreset;  // a pattern of the device

    DESCRIBED(HapticEffectPlatformPreset)
};
struct HapticEffectPreset {
    bool IsEnabled = false;
    HapticEffectPlatformPreset AndroidPreset;
    HapticEffectPlatformPreset IosPreset;

    DESCRIBED(HapticEffectPreset)
};

}  // namespace game
