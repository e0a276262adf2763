#pragma once
#include <string>
#include <vector>

#include "engine/base/Type.h"

namespace game {
using namespace engine;

struct RenderGameOnViewsConfig {
    int GameDragThreshold = 0;                        // pixels, while the game is played
    int ViewDragThreshold = 0;                        // pixels, while a full view is shown
    std::vector<std::string> GameRenderingViewNames;  // over these the world is still drawn

    DESCRIBED(RenderGameOnViewsConfig)
};

}  // namespace game
