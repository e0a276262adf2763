#include "engine/base/Format.h"
#include "engine/text/Localisation.h"
#include "engine/tween/Tween.h"
#include "engine/ui/Image.h"
#include "engine/ui/LocalizedLabel.h"
#include "engine/ui/Slider.h"
#include "engine/ui/Text.h"
#include "engine/ui/UiTransform.h"
#include "game/ui/binding/ViewBase.h"
#include "game/ui/binding/ViewRegistration.h"
#include "game/ui/screens/districtProgression/DistrictProgressionViewModels.h"

namespace game {
namespace {

std::string ShareText(int current, int whole) { return std::to_string(current) + "/" + std::to_string(whole); }

/// Newly earned respect slides in, fills the level's bar and slides out again. The model reports the end of each step,
/// so that the next can follow.
class ProgressionExperienceNotificationView : public PopupViewBase<ProgressionExperienceNotificationViewModel> {
protected:
    void Bindings(Binder& bind, ProgressionExperienceNotificationViewModel& model) override {
        bind(model.ShowProgressionAnimation, {this, &ProgressionExperienceNotificationView::Fill});
        bind(model.ShowLevelUpAnimation, {this, &ProgressionExperienceNotificationView::LevelUp});
        bind(model.HideProgressionAnimation, {this, &ProgressionExperienceNotificationView::SlideOut});
    }
    void OnBind() override {
        _binder.Keep(Localisation::OnChanged().Subscribe({this, &ProgressionExperienceNotificationView::WriteGained}));
    }

private:
    static constexpr float PopupWay = 165, WrapperWay = 97;  // canvas units
    static constexpr float SlideTime = 0.3f;                 // s

    static Tween Slide(Transform& part, float way, CanvasGroup& group, float alpha) {
        return Tween::Sequence()
            .Append(Tween::AnchoredMoveBy(*part.AsUi(), {0, way}, SlideTime))
            .Join(Tween::Alpha(group, alpha, SlideTime));
    }

    void SlideIn(Tween& sequence) {
        if (_isInProgress) return;
        _isInProgress = true;
        const ProgressionExperienceNotificationViewModel& model = *ViewModel();
        ViewGroup()->Alpha = experienceWrapper->Alpha = 0;
        WriteGained();
        placeLabel->SetTerm(model.PlaceId.Value());
        levelText->SetNumber("", model.CurrentLevel.Value());
        experienceText->SetText(ShareText(model.CurrentLevelExperience.Value(), model.ExperienceForNextLevel.Value()));
        Object().SetActive(true);
        sequence.Append(Slide(*panel, -PopupWay, *ViewGroup(), 1));
        sequence.Append(Slide(experienceWrapper->GetTransform(), -WrapperWay, *experienceWrapper, 1));
    }

    void WriteGained() {
        const int gained = ViewModel()->TotalExperienceGained.Value();
        gainedText->SetText(Format(Localisation::Translate("District/RespectGained"), gained));
    }

    void Fill() {
        constexpr float CountTime = 1, BarTime = 1.2f;  // s
        const ProgressionExperienceNotificationViewModel& model = *ViewModel();
        const auto from = static_cast<float>(model.CurrentLevelExperience.Value());
        const auto to = static_cast<float>(model.CurrentLevelExperienceGained.Value());
        const int whole = model.ExperienceForNextLevel.Value();
        bar->Max = static_cast<float>(whole);
        bar->SetValue(from);
        Tween sequence = Tween::Sequence();
        SlideIn(sequence);
        const auto showShare = [this, whole](float value) {
            experienceText->SetText(ShareText(static_cast<int>(value), whole));
        };
        sequence.Append(Tween::Value(from, to, CountTime, {this, showShare}));
        sequence.Join(Tween::Value(from, to, BarTime, {bar, [this](float value) { bar->SetValue(value); }}));
        sequence.OnComplete({this, [this] { ViewModel()->ShowProgressionAnimationCompleted.Execute(); }});
    }

    void LevelUp(int nextLevel) {
        Tween::Sequence()
            .AppendCallback({this,
                             [this, nextLevel] {
                                 ViewModel()->ChangeProgressionLevel.Execute();
                                 levelText->SetNumber("", nextLevel);
                             }})
            .Append(Tween::Alpha(*fill, 0, 0.4f))
            .OnComplete({this, [this] {
                             fill->SetAlpha(1);
                             bar->SetValue(0);
                             ViewModel()->ShowLevelUpAnimationCompleted.Execute();
                         }});
    }

    void SlideOut() {
        constexpr float Rest = 0.7f;  // s, after both slides
        Tween::Sequence()
            .Append(Slide(experienceWrapper->GetTransform(), WrapperWay, *experienceWrapper, 0))
            .Append(Slide(*panel, PopupWay, *ViewGroup(), 0))
            .AppendInterval(Rest)
            .OnComplete({this, [this] {
                             _isInProgress = false;
                             Object().SetActive(false);
                             ViewModel()->HideProgressionAnimationCompleted.Execute();
                         }});
    }

    Transform* panel = nullptr;  // comes out from under the cash counter
    Slider* bar = nullptr;
    Image* fill = nullptr;
    Text* levelText = nullptr;
    Text* experienceText = nullptr;
    CanvasGroup* experienceWrapper = nullptr;
    Text* gainedText = nullptr;
    LocalizedLabel* placeLabel = nullptr;
    bool _isInProgress = false;
    DESCRIBED(ProgressionExperienceNotificationView)
};
DESCRIBE(ProgressionExperienceNotificationView, panel, bar, fill, levelText, experienceText, experienceWrapper,
         gainedText, placeLabel)
const ViewRegistration<ProgressionExperienceNotificationView> s_view{"ProgressionExperienceNotificationView"};

/// A level, and how far away the next one is.
class ProgressionProgressBarView : public ComponentViewBase<ProgressionProgressBarViewModel> {
protected:
    void Bindings(Binder& bind, ProgressionProgressBarViewModel& model) override {
        bind(model.PlaceId, {this, [this](const std::string& term) { placeLabel->SetTerm(term); }});
        bind(model.SetProgression,
             {this, [this](int level, int experience, int whole, bool isLast) {
                  const std::string text = isLast ? "MAX" : ShareText(experience, whole);
                  levelText->SetNumber("", level);
                  experienceText->SetText(text);
                  experienceShadow->SetText(text);
                  bar->SetValue(isLast || whole <= 0 ? 0 : static_cast<float>(experience) / static_cast<float>(whole));
              }});
    }

private:
    Text* levelText = nullptr;
    Text* experienceText = nullptr;
    Text* experienceShadow = nullptr;
    LocalizedLabel* placeLabel = nullptr;
    Slider* bar = nullptr;
    DESCRIBED(ProgressionProgressBarView)
};
DESCRIBE(ProgressionProgressBarView, levelText, experienceText, experienceShadow, placeLabel, bar)
const ViewRegistration<ProgressionProgressBarView> s_bar{"ProgressionProgressBarView"};

}  // namespace
}  // namespace game
