/*
 * Shows the loading screen: a splash that covers the canvas, up to two logos and a progress bar.
 * Pictures, offsets and sizes come through bindings, while Show and Hide switch the object at once
 * and call back immediately. Each progress command starts a coroutine in a container from the
 * shared runner, which waits, slides the bar to the new value and waits again.
 */
#include <glm/common.hpp>

#include "engine/loop/Clock.h"
#include "engine/loop/Waits.h"
#include "engine/render/Camera.h"
#include "engine/ui/Image.h"
#include "engine/ui/Slider.h"
#include "engine/ui/UiTransform.h"
#include "game/common/routines/CoroutineRunnerRoot.h"
#include "game/ui/binding/ViewBase.h"
#include "game/ui/binding/ViewRegistration.h"
#include "game/ui/popups/loading/LoadingPopupViewModel.h"

namespace game {
namespace {

constexpr float SplashAspect = 16.0f / 9;
// The slide takes this long whatever the distance.
constexpr float ProgressSeconds = 0.1f;

/// Makes a 16:9 picture cover a canvas of any shape, cropped on its longer side.
void FitSplash(UiTransform& splash, const UiTransform& canvas) {
    const Vector2 size = canvas.Size();
    // The shape is taken from the screen and the size from the canvas, so the two must have the
    // same proportions. A 2400x1080 canvas gets a picture 1350 high, which loses 270 in height; a
    // 1024x768 one gets a picture about 1365 wide, which loses about 341 in width. The axis that
    // fits is stretched by its anchors, hence its SizeDelta of 0.
    if (static_cast<float>(Screen::Width()) / static_cast<float>(Screen::Height()) >= SplashAspect) {
        splash.AnchorMin = {0, 0.5f};
        splash.AnchorMax = {1, 0.5f};
        splash.SizeDelta = {0, size.x / SplashAspect};
    } else {
        splash.AnchorMin = {0.5f, 0};
        splash.AnchorMax = {0.5f, 1};
        splash.SizeDelta = {size.y * SplashAspect, 0};
    }
}

class LoadingPopupView : public PopupViewBase<LoadingPopupViewModel> {
protected:
    void Bindings(Binder& bind, LoadingPopupViewModel& model) override {
        bind(model.SplashImage, {this, [this](const Sprite& sprite) { splash->SetSprite(sprite); }});
        // A missing sprite turns the logo off, so that no empty image is drawn.
        bind(model.LogoImage, {this, [this](const Sprite& sprite) {
                                   logo->Object().SetActive(!sprite.IsMissing());
                                   logo->SetSprite(sprite);
                               }});
        const auto showAdditionalLogo = [this](const Sprite& sprite) {
            additionalLogo->Object().SetActive(!sprite.IsMissing());
            if (!sprite.IsMissing()) additionalLogo->SetSprite(sprite);
        };
        bind(model.AdditionalLogoImage, {this, showAdditionalLogo});
        bind(model.LogoOffset, {this, [this](Vector2 offset) { Move(*logoRoot, offset); }});
        bind(model.ProgressBarOffset, {this, [this](Vector2 offset) { Move(*progressBarRoot, offset); }});
        bind(model.AdditionalLogoOffset,
             {this, [this](Vector2 offset) { Move(additionalLogo->GetTransform(), offset); }});
        bind(model.AdditionalLogoSize,
             {this, [this](Vector2 size) { additionalLogo->GetTransform().AsUi()->SetSize(size); }});
        bind(model.UpdateProgress, {this, &LoadingPopupView::OnUpdateProgress});
    }
    void Show(CompleteAction completeAction) override {
        // Fitted on every Show, before the object appears, so a canvas that changed shape since
        // the last time is covered without a visible jump.
        FitSplash(*splash->GetTransform().AsUi(), *GetTransform().AsUi()->NearestCanvas()->GetTransform().AsUi());
        Object().SetActive(true);
        completeAction();
    }
    void Hide(CompleteAction completeAction) override {
        Object().SetActive(false);
        completeAction();
    }

private:
    // Relative to wherever the element is now: offsets of 10 and then 20 put it 30 away from its
    // place in the layout.
    static void Move(Transform& transform, Vector2 offset) { transform.AsUi()->AnchoredPosition += offset; }

    void OnUpdateProgress(float value, float delayBefore, float delayAfter) {
        if (_routine == nullptr) _routine = CoroutineRunnerRoot::Instance().GetContainer();
        _routine->Start(MoveProgress(this, value, delayBefore, delayAfter));
    }
    static Routine MoveProgress(Ref<LoadingPopupView> view, float value, float delayBefore, float delayAfter) {
        co_await Seconds{delayBefore};
        if (!view) co_return;
        // Read after the first wait, so the slide begins from where the bar stands by then.
        const float from = view->progressBar->Value();
        const double start = Clock::Time();
        // The view is tested on each frame, as it may go away during any wait. From 0.2 to 0.6,
        // the bar stands at 0.4 after 0.05 s. The times are subtracted as doubles before the cast,
        // which keeps small steps exact late in a long session.
        while (view && Clock::Time() < start + ProgressSeconds) {
            view->progressBar->SetValue(
                glm::mix(from, value, static_cast<float>(Clock::Time() - start) / ProgressSeconds));
            co_await NextFrame{};
        }
        // The last frame in the loop falls short of the end, so the exact value is set here.
        if (view) view->progressBar->SetValue(value);
        // Keeps the routine alive after the bar has arrived. It does not use the view any more, so
        // no check follows.
        co_await Seconds{delayAfter};
    }

    Transform* logoRoot = nullptr;
    Transform* progressBarRoot = nullptr;
    Image* splash = nullptr;
    Image* logo = nullptr;
    Image* additionalLogo = nullptr;
    Slider* progressBar = nullptr;
    ICoroutineContainer* _routine = nullptr;
    DESCRIBED(LoadingPopupView)
};
DESCRIBE(LoadingPopupView, logoRoot, progressBarRoot, splash, logo, additionalLogo, progressBar)
const ViewRegistration<LoadingPopupView> s_view{"LoadingPopupView"};

}  // namespace
}  // namespace game
