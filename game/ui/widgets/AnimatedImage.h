#pragma once
#include "engine/base/AnimationCurve.h"
#include "engine/base/Ref.h"
#include "engine/ui/Graphic.h"
#include "engine/ui/PointerEvents.h"
#include "game/common/Singletone.h"

namespace game {

/// How all buttons move when touched.
class UiSettings : public Singletone<UiSettings> {
public:
    AnimationCurve touchImageLerp = AnimationCurve::EaseInOut(), touchUpImageLerp = AnimationCurve::EaseInOut();
    Vector3 scaleDlt{-0.06f, -0.06f, 0};                                     // added to a pressed button's scale
    float touchAnimationDuration = 0.08f, touchUpAnimationDuration = 0.12f;  // seconds of real time

    void AddScaleEffectOnButtons();  // to buttons below it that have none
    DESCRIBED(UiSettings)
};

/// A picture that shrinks or grows while it is pressed.
class AnimatedImage : public Component,
                      public IPointerDownHandler,
                      public IPointerUpHandler,
                      public IPointerExitHandler {
public:
    Ref<Graphic> target;  // none: this object itself
    bool ignorePlayerInput = false;
    bool ignorePointerExit = false;

    bool IsEnabled() const { return _isEnabled; }  // whether it reacts to touches at all
    void SetIsEnabled(bool isEnabled) { _isEnabled = isEnabled; }

    void OnPointerDown(const PointerEvent& event) override;
    void OnPointerUp(const PointerEvent& event) override;
    void OnPointerExit(const PointerEvent& event) override;

protected:
    void OnCreated() override;

private:
    void Release();
    Routine Animate(Vector3 finalScale, const AnimationCurve* curve, float duration);
    Transform& Target() const { return target ? target->GetTransform() : GetTransform(); }

    Vector3 _startScale{1}, _maxScale{1}, _currentScale{1};
    Routine _touchDown, _touchUp;
    bool _isEnabled = true;
    DESCRIBED(AnimatedImage)
};

}  // namespace game
