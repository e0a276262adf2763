#pragma once
#include <vector>

#include "engine/base/Type.h"

namespace engine {

/// How much work the picture may be, from little to much. The asset "DrawingPresets".
struct DrawingPresets {
    struct Preset {
        int ShadowSize = 1024;         // texels along a side; 0: no shadows
        int Samples = 0;               // 4: smooth edges
        float SmallestSize = 0.0013f;  // radius by distance, below which a shape is left out
        DESCRIBED(Preset)
    };
    std::vector<Preset> Presets;

    static int Current();  // -1: none was chosen yet
    /// A level beyond the ends counts as the nearest one.
    static void Choose(int level);

    DESCRIBED(DrawingPresets)
};

}  // namespace engine
