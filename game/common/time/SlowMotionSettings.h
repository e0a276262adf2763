#pragma once
#include "engine/base/AnimationCurve.h"
#include "engine/base/Type.h"

namespace game {
using namespace engine;

struct SlowMotionSettings {
    float duration = 0;         // seconds of real time; 0: not set
    AnimationCurve scaleCurve;  // the time scale over 0..1

    void Reset() { duration = 0; }

    DESCRIBED(SlowMotionSettings)
};

}  // namespace game
