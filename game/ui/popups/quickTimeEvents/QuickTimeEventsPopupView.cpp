#include "engine/loop/Waits.h"
#include "engine/tween/Tween.h"
#include "engine/ui/Button.h"
#include "engine/ui/Canvas.h"
#include "engine/ui/Image.h"
#include "engine/ui/PointerEvents.h"
#include "engine/ui/UiTransform.h"
#include "game/ui/binding/ViewBase.h"
#include "game/ui/binding/ViewRegistration.h"
#include "game/ui/popups/quickTimeEvents/QuickTimeEventsPopupViewModel.h"

namespace game {
namespace {

/// A round button with a ring that fills. It reports taps, and separately how long it is held.
class QTEButtonView : public ComponentViewBase<QTEButtonViewModel>,
                      public IPointerDownHandler,
                      public IPointerUpHandler,
                      public IPointerExitHandler {
public:
    void OnPointerDown(const PointerEvent&) override {
        SetState(QTEButtonState::Press);
        _hold.Stop();
        _hold = Hold();
        _hold.Start(*this);
    }
    void OnPointerUp(const PointerEvent&) override { Release(); }
    void OnPointerExit(const PointerEvent&) override { Release(); }

protected:
    void OnCreated() override { _runningColor = progressImage->Color; }
    void Bindings(Binder& bind, QTEButtonViewModel& model) override {
        progressImage->SetColor(_runningColor);  // it may still show the result of its last use
        bind(model.IsActiveTap, {this, [this](bool isActive) {
                                     tapHint->Object().SetActive(isActive);
                                     tapActiveAnimations->Object().SetActive(isActive);
                                 }});
        bind(model.Icon, {icon, &Image::SetSprite});
        bind(model.Position,
             {this, [this](const Vector2& position) { GetTransform().AsUi()->AnchoredPosition = position; }});
        bind(model.Progress, {progressImage, [this](float progress) { progressImage->SetAmount(progress); }});
        bind(model.Visibility, {this, [this](float visibility) { ViewGroup()->Alpha = visibility; }});
        bind(model.PlayCompleteAnimation, {this, &QTEButtonView::PlayCompleteAnimation});
        bind(Object().GetOrAdd<Button>(), model.Click);  // on this object too, so that both get every touch
    }

private:
    void SetState(QTEButtonState state) {
        if (ViewModel() != nullptr) ViewModel()->SetButtonState.Execute(state);
    }
    Routine Hold() {
        co_await RealSeconds{0.25f};  // anything shorter is a tap
        SetState(QTEButtonState::Hold);
    }
    void Release() {
        _hold.Stop();
        SetState(QTEButtonState::Release);
    }
    void PlayCompleteAnimation(bool isSuccess) {
        progressImage->SetColor(isSuccess ? successColor : failColor);
        Tween::PunchScale(GetTransform(), Vector3{isSuccess ? 0.35f : -0.25f}, 0.3f).SetUnscaled();
    }

    Image* icon = nullptr;
    Transform* tapHint = nullptr;
    Transform* tapActiveAnimations = nullptr;
    Image* progressImage = nullptr;
    Color successColor, failColor;  // of the ring at the end
    Color _runningColor;
    Routine _hold;
    DESCRIBED(QTEButtonView)
};
DESCRIBE(QTEButtonView, icon, tapHint, tapActiveAnimations, progressImage, successColor, failColor)
const ViewRegistration<QTEButtonView> s_button{"QTEButtonView"};

class QuickTimeEventsPopupView : public PopupViewBase<QuickTimeEventsPopupViewModel> {
protected:
    void Bindings(Binder& bind, QuickTimeEventsPopupViewModel& model) override {
        bind(model.Buttons, buttonsParent, true);
    }

private:
    Transform* buttonsParent = nullptr;
    DESCRIBED(QuickTimeEventsPopupView)
};
DESCRIBE(QuickTimeEventsPopupView, buttonsParent)
const ViewRegistration<QuickTimeEventsPopupView> s_view{"QuickTimeEventsPopupView"};

}  // namespace
}  // namespace game
