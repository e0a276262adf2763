/*
 * Decides when a timed trigger is due, by comparing the state's running time with the loops
 * already counted.
 */
#include "game/units/animator/AnimatorEventTriggers.h"

#include <algorithm>

namespace game {

void AbstractAnimatorEventTrigger::UpdateEventTrigger(float time) {
    float loops = static_cast<float>(_loopCount);
    // For a trigger at .3 that has fired once, the bound is 1.3: a time of 1.2 returns, 1.35
    // fires.
    if (std::clamp(time, 0.0f, loops + 1) < normalizedTime + loops) return;
    ++_loopCount;
    TriggerEvent();
}

}  // namespace game
