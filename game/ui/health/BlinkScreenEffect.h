#pragma once
#include "engine/base/AnimationCurve.h"
#include "engine/loop/Routine.h"
#include "engine/ui/Image.h"

namespace game {
using namespace engine;

/// Colours the whole screen once, or repeatedly.
class BlinkScreenEffect : public Component {
public:
    void Blink();
    void ResetScreen();
    void SetLoop(bool isLooped) { loop = isLooped; }  // a running blink still ends as usual

protected:
    void OnEnabled() override { ResetScreen(); }

private:
    void SetProgress(float progress);
    Routine Play();

    Image* blinkBG = nullptr;
    Color showColor, hideColor;
    AnimationCurve curve;
    float duration = 0;  // s
    bool stopActiveAction = false;
    bool imageAlwaysActive = false;
    bool loop = false;  // needs stopActiveAction
    Routine _blink;
    DESCRIBED(BlinkScreenEffect)
};

}  // namespace game
