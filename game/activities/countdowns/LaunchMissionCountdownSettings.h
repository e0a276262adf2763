#pragma once
#include <string>

#include "engine/base/Type.h"

namespace game {
using namespace engine;

struct LaunchMissionCountdownSettings {
    float duration = 1;      // s
    std::string effectName;  // a pooled effect, shown at the launch point

    DESCRIBED(LaunchMissionCountdownSettings)
};

}  // namespace game
