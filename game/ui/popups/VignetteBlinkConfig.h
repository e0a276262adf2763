#pragma once
#include "engine/base/AnimationCurve.h"
#include "engine/base/Color.h"
#include "engine/base/Type.h"

namespace game {
using namespace engine;

struct VignetteBlinkConfig {
    Color showColor;
    Color hideColor;
    AnimationCurve curve;  // from hideColor (0) to showColor (1), over one blink
    float duration = 0;    // seconds of one blink
    bool interruptPreviousBlink = false;
    bool imageAlwaysActive = false;  // even between blinks
    bool loop = false;

    DESCRIBED(VignetteBlinkConfig)
};

}  // namespace game
