#include "game/ui/widgets/AnimatedImage.h"

#include "engine/base/Geometry.h"
#include "engine/ui/Button.h"
#include "game/common/routines/CoroutineExtention.h"

namespace game {

void UiSettings::AddScaleEffectOnButtons() {
    for (Button* button : Object().GetAllInChildren<Button>(true)) {
        if (button->Object().Get<AnimatedImage>() != nullptr) continue;
        button->Object().Add<AnimatedImage>();
    }
}

void AnimatedImage::OnCreated() {
    _startScale = Target().LocalScale();
    _maxScale = _startScale + UiSettings::Instance().scaleDlt;
    if (auto* button = Object().Get<Button>()) button->PressedScale = 1;  // one effect is enough
}

void AnimatedImage::OnPointerDown(const PointerEvent& /*event*/) {
    if (ignorePlayerInput || !_isEnabled) return;
    _touchUp.Stop();
    if (_touchDown.IsRunning()) return;
    const UiSettings& settings = UiSettings::Instance();
    _touchDown = Animate(_maxScale, &settings.touchImageLerp, settings.touchAnimationDuration);
}
void AnimatedImage::OnPointerUp(const PointerEvent& /*event*/) {
    if (!ignorePlayerInput && _isEnabled) Release();
}
void AnimatedImage::OnPointerExit(const PointerEvent& /*event*/) {
    if (!ignorePlayerInput && _isEnabled && !ignorePointerExit) Release();
}

void AnimatedImage::Release() {
    _touchDown.Stop();
    if (_touchUp.IsRunning()) return;
    const UiSettings& settings = UiSettings::Instance();
    _touchUp = Animate(_startScale, &settings.touchUpImageLerp, settings.touchUpAnimationDuration);
}

/// Runs on the settings' object, since a button may be switched off while pressed.
Routine AnimatedImage::Animate(Vector3 finalScale, const AnimationCurve* curve, float duration) {
    _currentScale = Target().LocalScale();
    CoroutineExtention::Progress step{this, [this, finalScale, curve](float t) {
                                          Target().SetLocalScale(Lerp(_currentScale, finalScale, curve->Evaluate(t)));
                                      }};
    return CoroutineExtention::StartLerp(&UiSettings::Instance(), duration, step, nullptr, true);
}

DESCRIBE(UiSettings, touchImageLerp, touchUpImageLerp, scaleDlt, touchAnimationDuration, touchUpAnimationDuration)
DESCRIBE(AnimatedImage, target, ignorePlayerInput, ignorePointerExit)

}  // namespace game
