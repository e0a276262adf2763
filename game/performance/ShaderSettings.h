#pragma once
#include <string>
#include <vector>

#include "engine/base/Type.h"

namespace game {
using namespace engine;

struct ShaderSettings {
    std::vector<std::string> shaderVariantCollection;  // made ready while the game loads

    DESCRIBED(ShaderSettings)
};

}  // namespace game
