/*
 * Runs a countdown of one-second beats, and separately shows the progress of holding an area.
 * ShowCountdown makes the popup visible and starts a coroutine in a container from the shared
 * runner; each beat sets the text and then waits for one pulse of scale and alpha. The normal end
 * and ForceHide both go through Hide, which stops the coroutine, gives the container back and
 * turns the object off. The look and the kind of time are read from the model again on each beat,
 * so they should stay put while a countdown runs.
 */
#include <algorithm>
#include <utility>

#include "engine/base/AnimationCurve.h"
#include "engine/base/Errors.h"
#include "engine/base/Format.h"
#include "engine/text/Localisation.h"
#include "engine/ui/Image.h"
#include "engine/ui/Text.h"
#include "engine/ui/UiTransform.h"
#include "game/audio/GlobalAudioPlayer.h"
#include "game/common/routines/CoroutineExtention.h"
#include "game/common/routines/CoroutineRunnerRoot.h"
#include "game/ui/binding/ViewBase.h"
#include "game/ui/binding/ViewRegistration.h"
#include "game/ui/common/FillImageComponent.h"
#include "game/ui/popups/countdown/CountdownPopupViewModel.h"

namespace game {
namespace {

/// 3, 2, 1 and a final word, one beat each. Then it hides itself. Before a start it runs in real time, as the scenes
/// do; before an end it stops with the game, as the clock does.
class CountdownPopupView : public PopupViewBase<CountdownPopupViewModel> {
protected:
    void Bindings(Binder& bind, CountdownPopupViewModel& model) override {
        bind(model.ShowCountdown, {this, &CountdownPopupView::ShowTimer});
        // Colours the default look's label; the label in the ring is not touched here.
        bind(model.IsStart, {this, [this](bool isStart) { timerLabel->SetColor(isStart ? startColor : finishColor); }});
        bind(model.PopupType, {this, [this](CountdownType type) {
                                   defaultObjects->Object().SetActive(type == CountdownType::Default);
                                   shooterObjects->Object().SetActive(type == CountdownType::ShootingRange);
                               }});
        // The flag has to be tested before Hide clears it. Without a countdown on screen, the
        // sound is left alone.
        bind(model.ForceHide, {this, [this] {
                                   if (_isShown) GlobalAudioPlayer::StopSFX(Sound);
                                   Hide(nullptr);
                               }});
    }
    // The object is activated just on the change from hidden to shown, but the action is called
    // every time. ShowTimer passes nullptr, so this relies on an empty CompleteAction being
    // callable.
    void Show(CompleteAction completeAction) override {
        if (!std::exchange(_isShown, true)) Object().SetActive(true);
        completeAction();
    }
    // Both members are cleared before they are acted on, so a second Hide finds nothing to stop,
    // recycle or turn off. PlayTimer calls this from inside the routine that is being stopped, so
    // it has to stay the last step there.
    void Hide(CompleteAction completeAction) override {
        if (ICoroutineContainer* routine = std::exchange(_timerRoutine, nullptr)) {
            routine->Stop();
            routine->Recycle();
        }
        if (std::exchange(_isShown, false)) Object().SetActive(false);
        completeAction();
    }

private:
    void ShowTimer(int seconds) {
        Show(nullptr);
        // A container is fetched when none is held. A command during a running countdown starts
        // its routine in the same container.
        if (_timerRoutine == nullptr) _timerRoutine = CoroutineRunnerRoot::Instance().GetContainer();
        _timerRoutine->Start(PlayTimer(this, seconds));
    }
    // With 5 seconds the label shows 5, 4, 3, 2, 1 and the final word, six beats in all, and the
    // sound starts at 3. A countdown from 2 never meets that mark and stays silent; 0 or less goes
    // straight to the final word.
    static Routine PlayTimer(Ref<CountdownPopupView> view, int seconds) {
        constexpr int LengthOfSound = 3;  // s, then the final word's sound
        for (int left = seconds; left > 0; --left) {
            view->SetText(std::to_string(left));
            if (left == LengthOfSound) GlobalAudioPlayer::PlaySFX(Sound);
            co_await view->Pulse();
        }
        // The model holds a term, which is translated at the end, so a word that is changed during
        // the countdown still counts.
        view->SetText(Localisation::Translate(view->ViewModel()->FinalWord.Value()));
        co_await view->Pulse();
        view->Hide(nullptr);
    }

    // Writes to the label of the current look and shrinks it to fit. A type outside the two known
    // ones throws before anything is changed.
    void SetText(const std::string& text) {
        const CountdownType type = ViewModel()->PopupType.Value();
        if (type != CountdownType::Default && type != CountdownType::ShootingRange) {
            throw ArgumentOutOfRangeError("There is no such look of a countdown");
        }
        const bool isInRing = type == CountdownType::ShootingRange;
        const float room = isInRing ? 236 : 1000;  // canvas units: inside the ring, or between the lists at the sides
        Text& label = *(isInRing ? shooterLabel : timerLabel);
        label.SetText(text);
        // The width has to be measured after the text is set. A word 472 units wide is scaled by
        // 236 / 472 = 0.5 in the ring, but stays at 1 in the default look, as short text is never
        // enlarged.
        label.GetTransform().SetLocalScale(Vector3{std::min(1.0f, room / label.PreferredWidth())});
    }
    // One beat, which the caller awaits. IsStart is handed over as the switch to real time, and
    // the closing action clears the alpha so that the text does not linger after its beat.
    Routine Pulse() {
        constexpr float Beat = 1;  // s
        return CoroutineExtention::StartLerp(
            Beat,
            {this,
             [this](float t) {
                 // The clamp keeps the size between scaleFrom and scaleTo even if the curve
                 // overshoots. A curve value of 0.5 between scales 2 and 1 gives 1.5.
                 const float size = std::clamp(scaleCurve.Evaluate(t), 0.0f, 1.0f);
                 defaultLabelView->GetTransform().SetLocalScale(scaleFrom + (scaleTo - scaleFrom) * size);
                 defaultLabelView->Alpha = alphaCurve.Evaluate(t);
             }},
            {this, [this] { defaultLabelView->Alpha = 0; }}, ViewModel()->IsStart.Value());
    }

    static constexpr const char* Sound = "Countdown";
    Color startColor, finishColor;
    Vector3 scaleFrom{1}, scaleTo{1};
    AnimationCurve scaleCurve, alphaCurve;  // over one beat
    Text* timerLabel = nullptr;
    Text* shooterLabel = nullptr;
    CanvasGroup* defaultLabelView = nullptr;  // pulses with both looks
    Transform* defaultObjects = nullptr;
    Transform* shooterObjects = nullptr;
    // Null while no countdown holds a container. Hide must recycle it before the pointer is
    // dropped.
    ICoroutineContainer* _timerRoutine = nullptr;
    bool _isShown = false;
    DESCRIBED(CountdownPopupView)
};
DESCRIBE(CountdownPopupView, startColor, finishColor, scaleFrom, scaleTo, scaleCurve, alphaCurve, timerLabel,
         shooterLabel, defaultLabelView, defaultObjects, shooterObjects)
const ViewRegistration<CountdownPopupView> s_countdown{"CountdownPopupView"};

/// A bar that fills up while the player holds an area.
class ProgressBarCountdownPopupView : public PopupViewBase<ProgressBarCountdownPopupViewModel> {
protected:
    void Bindings(Binder& bind, ProgressBarCountdownPopupViewModel& model) override {
        bind(model.IsActive, {this, [this](bool isActive) { Object().SetActive(isActive); }});
        // The bar takes the fraction as it is, while the label takes it as a percentage without
        // decimals: 0.256 reads 26%.
        bind(model.Progress, {this, [this](float progress) {
                                  fillImageComponent->SetProgress(progress);
                                  progressLabel->SetText(Format("{0:F0}%", progress * 100));
                              }});
        bind(model.Icon, {image, &Image::SetSprite});
        bind(model.Color, {image, [this](const engine::Color& color) {
                               image->SetColor(color);
                               image->Object().SetActive(color.A > 0);  // indoors, places have no sign on the map
                           }});
    }

private:
    FillImageComponent* fillImageComponent = nullptr;
    Image* image = nullptr;
    Text* progressLabel = nullptr;
    DESCRIBED(ProgressBarCountdownPopupView)
};
DESCRIBE(ProgressBarCountdownPopupView, fillImageComponent, image, progressLabel)
const ViewRegistration<ProgressBarCountdownPopupView> s_progress{"ProgressBarCountdownPopupView"};

}  // namespace
}  // namespace game
