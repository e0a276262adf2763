/*
 * Runs a timed colour change on one image, blending from hideColor to showColor along a curve.
 * With loop set, the routine ends by calling Blink again while it still counts as running, which
 * is why stopActiveAction must be on.
 */
#include "game/ui/health/BlinkScreenEffect.h"

#include <algorithm>

#include "engine/base/Gradient.h"
#include "engine/loop/Clock.h"
#include "engine/loop/Waits.h"

namespace game {

DESCRIBE(BlinkScreenEffect, blinkBG, showColor, hideColor, curve, duration, stopActiveAction, imageAlwaysActive, loop)

void BlinkScreenEffect::SetProgress(float progress) {
    blinkBG->SetColor(Lerp(hideColor, showColor, std::clamp(curve.Evaluate(progress), 0.0f, 1.0f)));
}
void BlinkScreenEffect::ResetScreen() {
    SetProgress(0);
    blinkBG->IsDrawn = imageAlwaysActive;
}

void BlinkScreenEffect::Blink() {
    if (_blink.IsRunning() && !stopActiveAction) return;
    _blink.Stop();
    blinkBG->IsDrawn = true;
    blinkBG->SetColor(hideColor);
    _blink = Play();
    _blink.Start(*this);
}

Routine BlinkScreenEffect::Play() {
    for (float time = 0; time < duration; time += Clock::Delta()) {
        SetProgress(time / duration);
        co_await NextFrame{};
    }
    // The loop stops short of 1, so the end of the curve gets a frame of its own.
    SetProgress(1);
    co_await NextFrame{};
    blinkBG->IsDrawn = imageAlwaysActive;
    if (loop) Blink();
}

}  // namespace game
