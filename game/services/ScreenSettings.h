#pragma once
#include <string>

#include "engine/base/Type.h"

// How long windows wait before they come up. May be sent from afar; the windows have their own times so far.

namespace game {
using namespace engine;

struct LevelCompleteScreenSettings {
    float showNexLevelDelay = 3;  // s

    std::string GetSettings() const;  // as JSON

    DESCRIBED(LevelCompleteScreenSettings)
};

struct ReviveSettings {
    float showScreenDelay = 1.5f;  // s

    std::string GetSettings() const;  // as JSON, also into the log

    DESCRIBED(ReviveSettings)
};

}  // namespace game
