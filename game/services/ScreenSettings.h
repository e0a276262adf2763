#pragma once
#include <string>

#include "engine/base/Type.h"

// Delays before windows appear. They can be set remotely, but so far the windows use their own times.

namespace game {
using namespace engine;

struct LevelCompleteScreenSettings {
    float showNexLevelDelay = 3;  // s

    std::string GetSettings() const;  // as JSON

    DESCRIBED(LevelCompleteScreenSettings)
};

struct ReviveSettings {
    float showScreenDelay = 1.5f;  // s

    std::string GetSettings() const;  // as JSON; also logs it

    DESCRIBED(ReviveSettings)
};

}  // namespace game
