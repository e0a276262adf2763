#include <algorithm>
#include <string>

#include "engine/base/Format.h"
#include "engine/ui/Canvas.h"
#include "engine/ui/Image.h"
#include "engine/ui/Slider.h"
#include "engine/ui/Text.h"
#include "game/ui/binding/ViewBase.h"
#include "game/ui/binding/ViewRegistration.h"
#include "game/ui/common/FillImageComponent.h"
#include "game/ui/common/LocalizeExtensions.h"
#include "game/ui/popups/status/StatusPopupViewModels.h"

// Windows that show how the player is doing at his current task.

namespace game {
namespace {

/// Two status lights for developers.
class PlayerStatusView : public PopupViewBase<PlayerStatusViewModel> {
protected:
    void Bindings(Binder& bind, PlayerStatusViewModel& model) override {
        const auto show = [this](Image* lamp) {
            return [this, lamp](bool isOn) { lamp->SetColor(isOn ? activeColor : notActiveColor); };
        };
        bind(model.FreePlayStatus, {this, show(freePlayIndicator)});
        bind(model.InBattleStatus, {this, show(inBattleIndicator)});
    }

private:
    Image* inBattleIndicator = nullptr;
    Image* freePlayIndicator = nullptr;
    Color activeColor, notActiveColor;
    DESCRIBED(PlayerStatusView)
};
DESCRIBE(PlayerStatusView, inBattleIndicator, freePlayIndicator, activeColor, notActiveColor)
const ViewRegistration<PlayerStatusView> s_player{"PlayerStatusView"};

/// A bar, or a clock that runs down; a goal that can't be measured is only named.
class ProgressBarPopupView : public PopupViewBase<ProgressBarPopupViewModel> {
protected:
    void Bindings(Binder& bind, ProgressBarPopupViewModel& model) override {
        bind(model.GameplayActivityType,
             {this, [this](GameplayActivityType type) {
                  outpostProgressLabel->Object().SetActive(type != GameplayActivityType::Challenge);
                  challengeProgressLabel->Object().SetActive(type == GameplayActivityType::Challenge);
              }});
        bind(model.HeaderId, {headerLocalization, &LocalizedLabel::SetTerm});
        bind(model.Progress, {this, [this](float progress) {
                                  fillImageComponent->SetProgress(progress);
                                  clockIcon->SetAmount(std::clamp(1 - progress, 0.0f, 1.0f));
                                  _isBegun = progress > 0;
                                  ShowMeasure();
                              }});
        bind(model.ProgressText, {this, [this](const std::string& text) {
                                      _isCounted = !text.empty();
                                      ShowMeasure();
                                  }});
        for (Text* label : {outpostProgressLabel, challengeProgressLabel, clockProgressLabel}) {
            bind(model.ProgressText, label);
        }
        bind(model.IconColor, {icon, [this](const Color& color) { icon->SetColor(color); }});
        bind(model.IconSprite, {icon, &Image::SetSprite});
        bind(model.SetBarGradientColor, {fillImageComponent, &FillImageComponent::SetBarGradient});
        bind(model.IsVisible, {this, [this](bool isVisible) { ViewGroup()->Alpha = isVisible ? 1 : 0; }});
        bind(model.IsClockEnabled, {this, [this](bool isEnabled) {
                                        _isClock = isEnabled;
                                        ShowMeasure();
                                        challengeProgressLabel->SetEnabled(!isEnabled);  // the clock shows it
                                    }});
    }

private:
    void ShowMeasure() {
        clockProgress->Object().SetActive(_isClock);
        sliderProgress->Object().SetActive(!_isClock && (_isCounted || _isBegun));
    }

    LocalizedLabel* headerLocalization = nullptr;
    Image* icon = nullptr;
    FillImageComponent* fillImageComponent = nullptr;
    Text* outpostProgressLabel = nullptr;
    Text* challengeProgressLabel = nullptr;
    Text* clockProgressLabel = nullptr;
    Transform* sliderProgress = nullptr;
    Transform* clockProgress = nullptr;
    Image* clockIcon = nullptr;
    bool _isClock = false, _isCounted = false, _isBegun = false;
    DESCRIBED(ProgressBarPopupView)
};
DESCRIBE(ProgressBarPopupView, headerLocalization, icon, fillImageComponent, outpostProgressLabel,
         challengeProgressLabel, clockProgressLabel, sliderProgress, clockProgress, clockIcon)
const ViewRegistration<ProgressBarPopupView> s_progress{"ProgressBarPopupView"};

class CounterPopupView : public PopupViewBase<CounterPopupViewModel> {
protected:
    void Bindings(Binder& bind, CounterPopupViewModel& model) override {
        bind(model.CounterText, challengeCounterLabel);
        bind(model.IsVisible, {this, [this](bool isVisible) { ViewGroup()->Alpha = isVisible ? 1 : 0; }});
    }

private:
    Text* challengeCounterLabel = nullptr;
    DESCRIBED(CounterPopupView)
};
DESCRIBE(CounterPopupView, challengeCounterLabel)
const ViewRegistration<CounterPopupView> s_counter{"CounterPopupView"};

/// Shows whom or what the player defends, and for how much longer. Duration and MaxHealth must be set first.
class DefendObjectMissionPopupView : public PopupViewBase<DefendObjectMissionPopupViewModel> {
protected:
    void Bindings(Binder& bind, DefendObjectMissionPopupViewModel& model) override {
        bind(model.UnitImage, {unitImage, &Image::SetSprite});
        bind(model.UnitName, {unitNameLabel, &LocalizedLabel::SetTerm});
        bind(model.ProgressLabelKey, {this, [this](const std::string& key) { _progressKey = key; }});
        bind(model.Duration, {this, [this](float duration) { _duration = duration; }});
        bind(model.TimeLeft, {this, [this](float timeLeft) {
                                  const float share = _duration > 0 ? timeLeft / _duration : 0;
                                  LocalizeExtensions::SetTermWithParams(*progressLabel, _progressKey,
                                                                        Format("{0:F0}", share * 100));
                              }});
        bind(model.MaxHealth, {this, [this](float maxHealth) { _maxHealth = maxHealth; }});
        bind(model.Health, {this, [this](float left) { health->SetValue(_maxHealth != 0 ? left / _maxHealth : 1); }});
        bind(model.EnablePopup, {this, [this](bool isEnabled) { rootPopup->Object().SetActive(isEnabled); }});
    }

private:
    LocalizedLabel* progressLabel = nullptr;
    LocalizedLabel* unitNameLabel = nullptr;
    Image* unitImage = nullptr;
    Slider* health = nullptr;
    Transform* rootPopup = nullptr;
    float _duration = 0;  // s
    float _maxHealth = 60;
    std::string _progressKey;
    DESCRIBED(DefendObjectMissionPopupView)
};
DESCRIBE(DefendObjectMissionPopupView, progressLabel, unitNameLabel, unitImage, health, rootPopup)
const ViewRegistration<DefendObjectMissionPopupView> s_defend{"DefendObjectMissionPopupView"};

}  // namespace
}  // namespace game
