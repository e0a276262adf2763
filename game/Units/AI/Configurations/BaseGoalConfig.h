#pragma once
#include "engine/base/Type.h"

namespace game {
using namespace engine;

/// What an NPC may want: an authored asset, one class for each kind of goal.
struct BaseGoalConfig {
    virtual ~BaseGoalConfig() = default;

    bool overrideBlocked = false;       // no new plans while it runs
    float basePriority = 0;             // lower is planned first
    float banAfterSuccessDuration = 0;  // seconds
    float banAfterErrorDuration = 0;    // seconds

    DESCRIBED(BaseGoalConfig)
};

}  // namespace game
