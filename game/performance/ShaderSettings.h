#pragma once
#include <string>
#include <vector>

#include "engine/base/Type.h"

namespace game {
using namespace engine;

struct ShaderSettings {
    /// Programs first needed in the middle of play: "CORNERS.vert DOTS.frag SWITCH…", from content/shaders/.
    std::vector<std::string> shaderVariantCollection;
    void WarmUp() const;  // while the game loads; does nothing without a window

    DESCRIBED(ShaderSettings)
};

}  // namespace game
