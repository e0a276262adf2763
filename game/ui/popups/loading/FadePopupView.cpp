/*
 * Fades a full-screen group in and out, with the same logic for two different models. Show and
 * Hide both lead to Fade, which settles any fade under way and starts a coroutine that moves the
 * alpha to its target, sets the object's active state and calls the waiting action. One action at
 * most is kept waiting. The coroutine's container is fetched in OnBind, so a view must be bound
 * before it is shown or hidden.
 */
#include <cmath>

#include "engine/ui/Canvas.h"
#include "game/common/routines/CoroutineExtention.h"
#include "game/common/routines/CoroutineRunnerRoot.h"
#include "game/ui/binding/ViewBase.h"
#include "game/ui/binding/ViewRegistration.h"
#include "game/ui/notifications/NoticePopupViewModels.h"
#include "game/ui/popups/loading/LoadingPopupViewModel.h"

namespace game {
namespace {

/// Covers the screen and uncovers it. When a fade is interrupted, its caller continues at once.
template <class Model> class AbstractFadePopupView : public PopupViewBase<Model> {
protected:
    void Bindings(Binder&, Model&) override {}
    void OnBind() override {
        this->ViewGroup()->Alpha = 0;
        if (_routine == nullptr) _routine = CoroutineRunnerRoot::Instance().GetContainer();
        PopupViewBase<Model>::OnBind();
    }
    void Show(CompleteAction completeAction) override { Fade(true, std::move(completeAction)); }
    void Hide(CompleteAction completeAction) override { Fade(false, std::move(completeAction)); }

    float duration = 0.5f;  // s of real time

private:
    /// A fade already heading the right way continues.
    void Fade(bool active, CompleteAction completeAction) {
        // The new caller continues at once, even if that fade is still running; the earlier caller
        // keeps waiting for its end. A Hide before any Show also returns here.
        if (_isActive == active) return completeAction();
        _routine->Stop();
        // The old caller has to be released before its action is overwritten below, or it would
        // never continue.
        Complete();
        _completeAction = std::move(completeAction);
        _isActive = active;
        _routine->Start(Run(this, active ? 1.0f : 0.0f));
    }
    // The member is emptied before the call, so an action runs once, and one that starts another
    // fade can store its successor here.
    void Complete() { std::exchange(_completeAction, nullptr)(); }

    static Routine Run(Ref<AbstractFadePopupView> view, float targetAlpha) {
        constexpr float Unseen = 0.05f;
        if (targetAlpha > 0) view->Object().SetActive(true);
        // Starts from the present alpha: a Hide that interrupts at 0.4 goes from 0.4 to 0 without
        // a jump, over the full duration. A gap of 0.05 or less is closed at once.
        const float from = view->ViewGroup()->Alpha;
        if (std::abs(targetAlpha - from) > Unseen) {
            AbstractFadePopupView* owner = view.Get();
            co_await CoroutineExtention::StartLerp(
                view->duration,
                {owner, [owner, from, targetAlpha](
                            float t) { owner->ViewGroup()->Alpha = from + std::min(t, 1.0f) * (targetAlpha - from); }},
                nullptr, true);
        }
        // The view may have gone during the wait, so it is checked before it is touched again.
        if (!view) co_return;
        view->ViewGroup()->Alpha = targetAlpha;
        // After fading out, the object is turned off here and not earlier, or the fade would not
        // be seen. The caller is told last, when the state is final.
        view->Object().SetActive(view->_isActive);
        view->Complete();
    }

    ICoroutineContainer* _routine = nullptr;
    CompleteAction _completeAction;
    bool _isActive = false;
};

// Adds nothing to the base but its model and a registration of its own.
class FadePopupView : public AbstractFadePopupView<FadePopupViewModel> {
    DESCRIBED(FadePopupView)
};
DESCRIBE(FadePopupView, duration)
const ViewRegistration<FadePopupView> s_view{"FadePopupView"};

/// Darkens the screen between the shots of a scripted scene.
class CinematicFadePopupView : public AbstractFadePopupView<CinematicFadePopupModel> {
    DESCRIBED(CinematicFadePopupView)
};
DESCRIBE(CinematicFadePopupView, duration)
const ViewRegistration<CinematicFadePopupView> s_cinematic{"CinematicFadePopupView"};

}  // namespace
}  // namespace game
