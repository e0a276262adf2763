#include "game/ui/services/ProgressPopupControllers.h"

#include "game/common/Binding.h"
#include "game/ui/binding/IWindowProvider.h"
#include "game/ui/popups/status/StatusPopupViewModels.h"
#include "game/ui/services/ProgressBarPopupConfiguration.h"

namespace game {

BINDING(ProgressBarPopupController) { builder.BindInterfacesTo<ProgressBarPopupController>(); }
BINDING(CounterPopupController) { builder.BindInterfacesTo<CounterPopupController>(); }

namespace {

template <class Popup> Popup* LetItBeShown(IWindowProvider& windowProvider, Lifetime* owner) {
    Popup* popup = windowProvider.GetPopup<Popup>(true);
    popup->TryShow().AddListener({owner, [popup](CompleteAction) { popup->Show().Execute(nullptr); }});
    return popup;
}

}  // namespace

void ProgressBarPopupController::Initialize() {
    _progress = LetItBeShown<ProgressBarPopupViewModel>(*_windowProvider, this);
}
std::optional<GameplayActivityType> ProgressBarPopupController::ShownFor() const {
    if (!_progress->IsVisible.Value()) return std::nullopt;
    return _progress->GameplayActivityType.Value();
}
void ProgressBarPopupController::Show(const ProgressBarPopupConfig& config, GameplayActivityType activityType) {
    _progress->GameplayActivityType.SetValue(activityType);
    _progress->HeaderId.SetValue(config.headerText.Text());
    _progress->IconColor.SetValue(config.color);
    _progress->IconSprite.SetValue(config.icon);
    _progress->SetBarGradientColor.Execute(config.barColor1, config.barColor2);
    _progress->IsVisible.SetValue(true);
}
void ProgressBarPopupController::Hide() { _progress->IsVisible.SetValue(false); }
void ProgressBarPopupController::SetProgress(float progressValue) { _progress->Progress.SetValue(progressValue); }
void ProgressBarPopupController::SetProgressText(const std::string& progressText) {
    _progress->ProgressText.SetValue(progressText);
}
void ProgressBarPopupController::EnableClock(bool enable) { _progress->IsClockEnabled.SetValue(enable); }

void CounterPopupController::Initialize() { _counter = LetItBeShown<CounterPopupViewModel>(*_windowProvider, this); }
void CounterPopupController::Show(GameplayActivityType) { _counter->IsVisible.SetValue(true); }
void CounterPopupController::Hide() { _counter->IsVisible.SetValue(false); }
void CounterPopupController::SetCounterText(const std::string& counterText) {
    _counter->CounterText.SetValue(counterText);
}

}  // namespace game
