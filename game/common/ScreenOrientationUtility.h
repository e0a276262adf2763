#pragma once
#include "engine/render/Camera.h"

namespace game {
using namespace engine;

struct ScreenOrientationUtility {
    static bool IsVertical() { return Screen::Height() > Screen::Width(); }
};

}  // namespace game
