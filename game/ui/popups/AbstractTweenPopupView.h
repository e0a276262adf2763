#pragma once
#include <utility>

#include "engine/tween/Tween.h"
#include "engine/ui/Canvas.h"
#include "game/ui/binding/ViewBase.h"

namespace game {

/// A popup that fades in and out. A new fade cuts off the running one, whose callback still runs.
template <class T> class AbstractTweenPopupView : public PopupViewBase<T> {
protected:
    void PlayFadeAnimation(float duration, float endAlpha, Delegate<void()> callback = nullptr,
                           Ease ease = Ease::OutQuad) {
        _mainSequence.Kill();
        _mainSequence = Tween::Sequence().Join(Tween::Alpha(*this->ViewGroup(), endAlpha, duration).SetEase(ease));
        if (callback) _mainSequence.OnKill(std::move(callback));
    }

    void FadeIn(float duration) {
        PlayFadeAnimation(0, 0);  // a fade-out still running ends here, and hides the popup
        this->ViewGroup()->Alpha = 0;
        this->Object().SetActive(true);
        PlayFadeAnimation(duration, 1);
    }
    void FadeOut(float duration) { FadeOutBy(Ease::OutQuad, duration); }
    void FadeOutBy(Ease ease, float duration) {
        PlayFadeAnimation(duration, 0, {this, [this] { this->Object().SetActive(false); }}, ease);
    }

private:
    Tween _mainSequence;
};

}  // namespace game
