/*
 * Slides one offer in and out at the side of the screen, with a picture or video, a name, a reward
 * and a friend's image. The model's properties fill these parts, while its ShowPopup and HidePopup
 * run SlideIn and SlideOut. Both directions share one tween, which is killed before the other
 * starts, and a flag that makes a hide without a show do nothing. SlideIn chooses between picture
 * and video once, so the clip has to be set before ShowPopup.
 */
#include <algorithm>
#include <utility>

#include "engine/scene/SceneObject.h"
#include "engine/tween/Tween.h"
#include "engine/ui/Canvas.h"
#include "engine/ui/Image.h"
#include "engine/ui/Layout.h"
#include "engine/ui/LocalizedLabel.h"
#include "engine/ui/Text.h"
#include "engine/ui/UiTransform.h"
#include "engine/ui/VideoPlayer.h"
#include "game/ui/binding/ViewBase.h"
#include "game/ui/binding/ViewRegistration.h"
#include "game/ui/popups/activityAcceptance/ActivityAcceptancePopupViewModel.h"

namespace game {
namespace {

/// One line that offers something to do slides in from the side. A key or a tap on it accepts.
class ActivityAcceptancePopupView : public PopupViewBase<ActivityAcceptancePopupViewModel> {
protected:
    void Bindings(Binder& bind, ActivityAcceptancePopupViewModel& model) override {
        bind(model.ActivityImage, {activityImage, &Image::SetSprite});
        bind(model.ActivityVideoClip, {videoPlayer, &VideoPlayer::SetClip});
        bind(model.ActivityNameId, {activityNameLabel, &LocalizedLabel::SetTerm});
        // An amount of 0 or less hides the whole reward part, not just its number.
        bind(model.Cash, {this, [this](int cash) {
                              rewardRoot->Object().SetActive(cash > 0);
                              rewardLabel->SetNumber("$", cash);
                          }});
        bind(model.FriendImage, {this, [this](const Sprite& image) {
                                     friendRoot->Object().SetActive(!image.IsMissing());
                                     friendImage->SetSprite(image);
                                 }});
        bind(model.ShowPopup, {this, &ActivityAcceptancePopupView::SlideIn});
        bind(model.HidePopup, {this, &ActivityAcceptancePopupView::SlideOut});
    }
    void OnBind() override {
        // The width depends on the translated words, so the background is fitted each time the
        // label reports that it was localised.
        _binder.Keep(
            activityNameLabel->OnLocalised().Subscribe({this, &ActivityAcceptancePopupView::FitNameBackground}));
        // Frame reports are switched off at the first one, so Play is called once for each SlideIn
        // and not for each frame.
        const auto onFirstFrame = [this](int) {
            videoPlayer->TellsFrames = false;
            videoPlayer->Play();
        };
        _binder.Keep(videoPlayer->OnFrameReady().Subscribe({this, onFirstFrame}));
        popup->Object().SetActive(false);
    }

private:
    static constexpr float Outside = -600, Inside = 60;  // canvas units
    static constexpr float Slide = 0.3f, Pop = 0.2f;     // s

    void FitNameBackground() {
        // With limits of 100 and 300 and 40 units added, a text 230 wide gets a background of 270,
        // and one 280 wide gets 300 instead of 320. std::clamp requires that the minimum isn't
        // above the maximum.
        const float width = activityNameLabel->Object().Get<Text>()->PreferredWidth() + activityNameAdditionalWidth;
        activityNameBackground->Object().GetOrAdd<LayoutElement>()->Preferred.x =
            std::clamp(width, activityNameMinBackgroundWidth, activityNameMaxBackgroundWidth);
    }

    void SlideIn() {
        const bool hasClip = !videoPlayer->Clip.IsMissing();
        videoPlayer->Object().SetActive(hasClip);
        activityImage->Object().SetActive(!hasClip);
        _isShowing = true;
        popup->Object().SetActive(true);
        if (hasClip) {  // shows its first frame, and plays once it is ready
            videoPlayer->TellsFrames = true;
            videoPlayer->Prepare();
            videoPlayer->StepForward();
        }
        // This also drops a slide-out still under way, whose last step would deactivate the popup
        // just shown.
        _fadeInOutTween.Kill();
        // The button starts at size 0 and grows only after the panel has arrived: the slide takes
        // until 0.3 s, the button until 0.5 s. OutBack goes a little past its target and then
        // settles.
        acceptButton->SetLocalScale(Vector3{0});
        popup->AsUi()->AnchoredPosition.x = Outside;
        _fadeInOutTween = Tween::Sequence()
                              .Append(MoveTo(Inside).SetEase(Ease::OutBack))
                              .Append(Tween::Scale(*acceptButton, 1, Pop).SetEase(Ease::OutBack));
    }
    void SlideOut() {
        // Reads the flag and clears it in one step, so a second hide can't restart the way out.
        if (!std::exchange(_isShowing, false)) return;
        // Without this, a first frame that arrives during the way out would still start the video.
        videoPlayer->TellsFrames = false;
        _fadeInOutTween.Kill();
        // The order of SlideIn reversed: the button shrinks for 0.2 s, then the panel leaves for
        // 0.3 s. It is deactivated last, since it would otherwise vanish before it has moved.
        _fadeInOutTween = Tween::Sequence()
                              .Append(Tween::Scale(*acceptButton, 0, Pop).SetEase(Ease::InBack))
                              .Append(MoveTo(Outside).SetEase(Ease::OutBack))
                              .AppendCallback({this, [this] { popup->Object().SetActive(false); }});
    }
    // The target takes the panel's y at the moment the tween is built, so only x changes.
    Tween MoveTo(float x) {
        UiTransform& panel = *popup->AsUi();
        return Tween::AnchoredMove(panel, {x, panel.AnchoredPosition.y}, Slide);
    }

    Transform* popup = nullptr;
    Image* activityImage = nullptr;
    VideoPlayer* videoPlayer = nullptr;
    Transform* acceptButton = nullptr;
    LocalizedLabel* activityNameLabel = nullptr;
    Transform* activityNameBackground = nullptr;
    float activityNameMinBackgroundWidth = 0, activityNameMaxBackgroundWidth = 0;  // canvas units
    float activityNameAdditionalWidth = 0;                                         // canvas units
    Transform* rewardRoot = nullptr;
    Text* rewardLabel = nullptr;
    Transform* friendRoot = nullptr;
    Image* friendImage = nullptr;
    Tween _fadeInOutTween;
    bool _isShowing = false;
    DESCRIBED(ActivityAcceptancePopupView)
};
DESCRIBE(ActivityAcceptancePopupView, popup, activityImage, videoPlayer, acceptButton, activityNameLabel,
         activityNameBackground, activityNameMinBackgroundWidth, activityNameMaxBackgroundWidth,
         activityNameAdditionalWidth, rewardRoot, rewardLabel, friendRoot, friendImage)
const ViewRegistration<ActivityAcceptancePopupView> s_view{"ActivityAcceptancePopupView"};

}  // namespace
}  // namespace game
