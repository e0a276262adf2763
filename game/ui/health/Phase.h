#pragma once
#include <algorithm>

#include "engine/loop/Clock.h"

namespace game {

/// A stretch of a routine, in game time; in its last step, Share is 1.
struct Phase {
    float Duration;  // s
    float Time = 0;
    float Share = 0;
    bool Next() {
        if (Share >= 1) return false;
        Share = Duration > 0 ? std::clamp(Time / Duration, 0.0f, 1.0f) : 1;
        Time += engine::Clock::Delta();
        return true;
    }
};

}  // namespace game
