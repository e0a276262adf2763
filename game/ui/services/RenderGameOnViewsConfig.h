#pragma once
#include <string>
#include <vector>

#include "engine/base/Type.h"

namespace game {
using namespace engine;

struct RenderGameOnViewsConfig {
    int GameDragThreshold = 0;                        // pixels, during play
    int ViewDragThreshold = 0;                        // pixels, while a full-screen view is shown
    std::vector<std::string> GameRenderingViewNames;  // the world is still drawn behind these

    DESCRIBED(RenderGameOnViewsConfig)
};

}  // namespace game
