#pragma once
#include "engine/base/Type.h"

namespace game {
using namespace engine;

/// What an NPC can do: an authored asset, one class for each kind of action.
struct BaseActionConfig {
    virtual ~BaseActionConfig() = default;

    float baseCost = 0;

    DESCRIBED(BaseActionConfig)
};

}  // namespace game
