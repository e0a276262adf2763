#pragma once
#include <string>

#include "engine/base/Type.h"

namespace game {
using namespace engine;

/// The ids that the attribution service issued for this game.
struct AdjustEventsConfig {
    std::string appToken;
    std::string productEventToken;
    std::string controlGroupEventToken;

    DESCRIBED(AdjustEventsConfig)
};

}  // namespace game
