#pragma once
#include <vector>

#include "engine/base/Type.h"

namespace engine {

/// The levels of drawing quality, from lowest to highest. The asset "DrawingPresets".
struct DrawingPresets {
    struct Preset {
        int ShadowSize = 1024;         // texels along a side; 0: no shadows
        int Samples = 0;               // 4: smooth edges
        float SmallestSize = 0.0013f;  // radius by distance; smaller shapes are left out
        DESCRIBED(Preset)
    };
    std::vector<Preset> Presets;

    static int Current();  // -1: none chosen yet
    /// A level out of range counts as the nearest one.
    static void Choose(int level);

    DESCRIBED(DrawingPresets)
};

}  // namespace engine
