#pragma once
#include <string>
#include <vector>

#include "engine/base/Type.h"

namespace game {
using namespace engine;

struct ShaderSettings {
    /// Programs that are first needed in the middle of play: "CORNERS.vert DOTS.frag SWITCH…", of content/shaders/.
    std::vector<std::string> shaderVariantCollection;
    void WarmUp() const;  // while the game loads; nothing without a window

    DESCRIBED(ShaderSettings)
};

}  // namespace game
