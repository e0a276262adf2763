/*
 * Four popup views turn values and commands of their view models into short-lived effects: a
 * coloured screen edge, a sliding banner, rising hint texts and a drift score. In Bindings each
 * view connects its model to its own methods, and the registration after each class ties that
 * class to a name. The vignette runs its blink in a coroutine container, while the banner and the
 * score use tween sequences that are killed before a new one is built. The hints use one routine
 * per hint, so several of them can overlap.
 */
#include <algorithm>
#include <cmath>
#include <utility>

#include "engine/base/Gradient.h"
#include "engine/loop/Clock.h"
#include "engine/loop/Waits.h"
#include "engine/render/Camera.h"
#include "engine/scene/SceneObject.h"
#include "engine/tween/Tween.h"
#include "engine/ui/Canvas.h"
#include "engine/ui/Image.h"
#include "engine/ui/LocalizedLabel.h"
#include "engine/ui/Text.h"
#include "engine/ui/UiTransform.h"
#include "game/common/routines/CoroutineExtention.h"
#include "game/common/routines/CoroutineRunnerRoot.h"
#include "game/ui/binding/ViewBase.h"
#include "game/ui/binding/ViewRegistration.h"
#include "game/ui/notifications/NoticePopupViewModels.h"
#include "game/ui/popups/VignetteBlinkConfig.h"

// Windows that appear for a moment and then go away by themselves.

namespace game {
namespace {

/// Colours the edges of the screen.
class VignettePopupView : public PopupViewBase<VignettePopupViewModel> {
protected:
    void Bindings(Binder& bind, VignettePopupViewModel& model) override {
        bind(model.Blink, {this, &VignettePopupView::Blink});
    }
    void OnEnabled() override {
        image->KeepsAspect = false;
        // Before the first Blink there is no config, so the image isn't drawn. When the view is
        // enabled again later, the last config decides, and the colour goes back to the curve's
        // value at 0.
        image->IsDrawn = _config != nullptr && _config->imageAlwaysActive;
        if (_config != nullptr) SetProgress(0);
    }

private:
    /// A blink that may not interrupt leaves the current one running in its own colours.
    void Blink(const VignetteBlinkConfig* config) {
        _config = config;
        // The container is fetched on the first blink and then reused, so IsPlaying can tell
        // whether an earlier blink of this view still runs.
        if (_blink == nullptr) _blink = CoroutineRunnerRoot::Instance().GetContainer();
        if (!_blink->IsPlaying() || _config->interruptPreviousBlink) Play();
    }
    void Play() {
        image->SetColor(_config->hideColor);
        image->IsDrawn = true;
        // Handed to StartLerp as its finishing callback. The image is hidden unless the config
        // keeps it, and a looping config calls Play again, which draws the image and starts the
        // next lerp.
        const auto onBlinked = [this] {
            image->IsDrawn = _config->imageAlwaysActive;
            if (_config->loop) Play();
        };
        _blink->Start(CoroutineExtention::StartLerp(_config->duration, {this, &VignettePopupView::SetProgress},
                                                    {this, onBlinked}));
    }
    // Needs a config, which is why OnEnabled checks for one first. The curve's value is clamped,
    // so a curve that overshoots can't push the colour past either end: 0.25 gives a quarter of
    // the way from hideColor to showColor, and 1.2 gives plain showColor.
    void SetProgress(float progress) {
        image->SetColor(
            Lerp(_config->hideColor, _config->showColor, std::clamp(_config->curve.Evaluate(progress), 0.0f, 1.0f)));
    }

    Image* image = nullptr;
    // Null until the first Blink. It is only pointed to and not deleted here, so it must outlive
    // the blinks that read it.
    const VignetteBlinkConfig* _config = nullptr;
    ICoroutineContainer* _blink = nullptr;
    DESCRIBED(VignettePopupView)
};
DESCRIBE(VignettePopupView, image)
const ViewRegistration<VignettePopupView> s_vignette{"VignettePopupView"};

/// A banner slides in, stays and slides out, even while the game is paused.
class NotificationPopupView : public PopupViewBase<NotificationPopupViewModel> {
protected:
    void Bindings(Binder& bind, NotificationPopupViewModel& model) override {
        // The position is only stored here and takes effect in the next Play, so it has to arrive
        // before ShowNotification.
        bind(model.Position, {this, [this](const Vector3& position) { _startPos = position; }});
        bind(model.Text, {textLocalize, &LocalizedLabel::SetTerm});
        bind(model.ShowNotification, {this, &NotificationPopupView::Play});
    }
    void OnEnabled() override { canvasGroup->Alpha = 0; }

private:
    // The banner fades in while it moves 50 units to the right, stays, then fades out while it
    // moves by _startPos.x. Both moves are relative, so the sign of _startPos.x sets the way out:
    // from -400 it comes to rest at -350 and leaves towards -750.
    void Play() {
        constexpr float Fade = NotificationPopupViewModel::Fade, Stay = NotificationPopupViewModel::Stay;
        constexpr float Slide = 50, Edge = 34;  // canvas units
        UiTransform& banner = *canvasGroup->Object().GetUiTransform();
        // The old sequence has to go before alpha and position are reset, or its tweens would go
        // on writing to both.
        _sequence.Kill();
        canvasGroup->Alpha = 0;
        // Half the height is subtracted because y counts from the middle. With a rectangle 1080
        // high the limit is 34 - 540 = -506, so a position of -520 is raised to -506.
        const float lowest = Edge - Object().GetUiTransform()->LocalRect().Size.y / 2;  // a notch may be below
        banner.AnchoredPosition = {_startPos.x, std::max(_startPos.y, lowest)};
        // Append starts a step after the previous one and Join runs beside it, so each fade shares
        // its time with a move. Unscaled time lets the banner finish while the game is paused.
        _sequence = Tween::Sequence()
                        .Append(Tween::Alpha(*canvasGroup, 1, Fade))
                        .Join(Tween::AnchoredMoveBy(banner, {Slide, 0}, Fade))
                        .AppendInterval(Stay)
                        .Append(Tween::Alpha(*canvasGroup, 0, Fade))
                        .Join(Tween::AnchoredMoveBy(banner, {_startPos.x, 0}, Fade))
                        .SetUnscaled();
    }

    CanvasGroup* canvasGroup = nullptr;
    LocalizedLabel* textLocalize = nullptr;
    Tween _sequence;
    Vector3 _startPos{0};  // canvas units, from the middle
    DESCRIBED(NotificationPopupView)
};
DESCRIBE(NotificationPopupView, canvasGroup, textLocalize)
const ViewRegistration<NotificationPopupView> s_notification{"NotificationPopupView"};

/// Words that rise from a place on the screen. Several can be shown at once.
class HintsPopupView : public PopupViewBase<HintsPopupViewModel> {
protected:
    void Bindings(Binder& bind, HintsPopupViewModel& model) override {
        // A hint that arrives while the view is inactive is dropped, not kept for later.
        bind(model.ShowHint, {this, [this](Vector3 position, std::string term) {
                                  if (Object().IsActiveInHierarchy()) StartRoutine(PlayHint(this, position, term));
                              }});
    }
    void OnDisabled() override {  // which has ended their routines
        // The exchange empties the member before anything is destroyed, so the loop walks a list
        // of its own. A hint that is already gone tests false and is skipped.
        for (const Ref<SceneObject>& hint : std::exchange(_hints, {})) {
            if (hint) hint->Destroy();
        }
    }

private:
    // The parameters are taken by value because the coroutine's frame keeps them across each
    // co_await, where a reference to the caller's string could dangle.
    static Routine PlayHint(Ref<HintsPopupView> view, Vector3 position, std::string term) {
        SceneObject* hint = SceneObject::Clone(view->hintTemplate->Object(), view->hintParent);
        view->_hints.emplace_back(hint);
        hint->SetActive(true);
        UiTransform* place = hint->GetUiTransform();
        auto* look = hint->GetOrAdd<CanvasGroup>();
        look->Alpha = 0;
        hint->GetInChildren<LocalizedLabel>()->SetTerm(std::move(term));
        place->PlaceAt({position.x, position.y});
        // The hint is still transparent during this frame, so the sideways correction that follows
        // isn't seen as a jump.
        co_await NextFrame{};
        place->AnchoredPosition.x += view->ShiftIntoView(*place, *hint->GetInChildren<Text>());
        const Vector2 start = place->AnchoredPosition;
        // Runs on real time. A lifetime of 0 skips the loop, so the division by it isn't reached.
        // With 4 s of life, progress is 0.25 after 1 s; if the movement curve gives 0.5 there, the
        // hint stands 5 of its 10 units higher.
        for (float time = 0; time < view->hintLifeDuration; time += Clock::RealDelta()) {
            const float progress = time / view->hintLifeDuration;
            const float way = std::clamp(view->movementCurve.Evaluate(progress), 0.0f, 1.0f);
            place->AnchoredPosition = start + Vector2{0, view->moveHeight * way};
            look->Alpha = view->opacityCurve.Evaluate(progress);
            co_await NextFrame{};
        }
        // Taken off the list before it is destroyed, so OnDisabled has only the unfinished hints
        // left to clear.
        std::erase(view->_hints, hint);
        hint->Destroy();
    }

    /// Canvas units.
    float ShiftIntoView(const UiTransform& place, const Text& text) const {
        constexpr float Margin = 50;  // pixels
        const float scale = place.NearestCanvas()->ScaleFactor();
        // The preferred width is in canvas units and is scaled to pixels before the margin is
        // added. At scale 2 a text 300 wide gives 300 + 50 = 350 pixels. Centred on pixel 200 it
        // would begin at -150, so the shift is 150 pixels, returned as 75 canvas units.
        const float half = text.PreferredWidth() * scale * 0.5f + Margin;
        const float left = place.Position().x - half, right = place.Position().x + half;
        const float width = static_cast<float>(Screen::Width());
        float shift = left < 0 ? -left : 0;
        if (right > width) shift += width - right;
        return shift / scale;
    }

    Transform* hintParent = nullptr;
    Transform* hintTemplate = nullptr;  // a label with a background: plain words can't be read over a button's
    float hintLifeDuration = 4;         // s
    float moveHeight = 10;              // canvas units
    AnimationCurve movementCurve, opacityCurve;
    // The hints now on screen: PlayHint adds and removes its own, and OnDisabled clears those
    // whose routines were cut short.
    std::vector<Ref<SceneObject>> _hints;
    DESCRIBED(HintsPopupView)
};
DESCRIBE(HintsPopupView, hintParent, hintTemplate, hintLifeDuration, moveHeight, movementCurve, opacityCurve)
const ViewRegistration<HintsPopupView> s_hints{"HintsPopupView"};

/// Shows the score of a drift, and fades once it stops growing.
class DriftScorePopupView : public PopupViewBase<DriftScorePopupViewModel> {
protected:
    void Bindings(Binder& bind, DriftScorePopupViewModel& model) override {
        // A new score makes the popup fully visible and starts the wait for the fade again, so it
        // stays while the score keeps changing.
        bind(model.ScoreText, {this, [this](const std::string& text) {
                                   canvasGroup->Alpha = 1;
                                   scoreText->SetText(text);
                                   PlayHide();
                               }});
        bind(model.StartPunchAnimation, {this, &DriftScorePopupView::PlayPunch});
        bind(model.StartHideAnimation, {this, &DriftScorePopupView::PlayHide});
    }

private:
    void PlayHide() {
        // Killing the old sequence restarts the wait. With scores at 0 s and 0.6 s, the fade runs
        // from 1.6 s to 2.1 s.
        _hideSequence.Kill();
        _hideSequence = Tween::Sequence().AppendInterval(1).Append(Tween::Alpha(*canvasGroup, 0, 0.5f));
    }
    void PlayPunch() {
        constexpr float Up = 0.15f, Down = 0.4f;  // s
        _punchSequence.Kill();
        Transform& score = scoreText->GetTransform();
        // Insert takes times from the start of the sequence, so steps may overlap: the text grows
        // until 0.15 s, is tinted until 0.3 s while it shrinks until 0.55 s, and gets its default
        // colour back by 0.95 s.
        _punchSequence = Tween::Sequence()
                             .Insert(0, Tween::Scale(score, 1.25f, Up))
                             .Insert(Up, Tween::Tint(*scoreText, punchScoreTextColor, Up))
                             .Insert(Up, Tween::Scale(score, 1, Down))
                             .Insert(Up + Down, Tween::Tint(*scoreText, defaultScoreTextColor, Down));
    }

    CanvasGroup* canvasGroup = nullptr;
    Text* scoreText = nullptr;
    Color defaultScoreTextColor, punchScoreTextColor;
    // Two separate sequences, so that a punch doesn't restart the wait for the fade.
    Tween _punchSequence, _hideSequence;
    DESCRIBED(DriftScorePopupView)
};
DESCRIBE(DriftScorePopupView, canvasGroup, scoreText, defaultScoreTextColor, punchScoreTextColor)
const ViewRegistration<DriftScorePopupView> s_drift{"DriftScorePopupView"};

}  // namespace
}  // namespace game
