#include "game/ui/services/FadePopupService.h"

#include <memory>

#include "engine/loop/Clock.h"
#include "engine/loop/Waits.h"
#include "game/common/Binding.h"
#include "game/ui/binding/IWindowProvider.h"
#include "game/ui/popups/loading/LoadingPopupViewModel.h"

namespace game {

BINDING(FadePopupService) { builder.Bind<IFadePopupService, FadePopupService>(); }

/// A caller who cancels the wait gets the fade at once.
Task<> FadePopupService::ShowWithDelayAsync(float delay, float minimalDuration, CancellationToken cancellationToken) {
    co_await Quiet(Seconds{delay, cancellationToken});
    co_await ShowAsync(minimalDuration);
}

void FadePopupService::HideImmediately() { ViewModel().Hide().Execute(nullptr); }

Task<> FadePopupService::FadeAsync(bool isShown, float minimalDuration) {
    const float completeTime = Clock::RealTime() + minimalDuration;
    auto isDone = std::make_shared<bool>(false);
    const CompleteAction done{this, [isDone] { *isDone = true; }};
    (isShown ? ViewModel().Show() : ViewModel().Hide()).Execute(done);
    co_await Until{[&isDone, completeTime] { return *isDone && Clock::RealTime() > completeTime; }};
}

FadePopupViewModel& FadePopupService::ViewModel() {
    if (_fadePopupViewModel == nullptr) _fadePopupViewModel = _windowProvider->GetPopup<FadePopupViewModel>(true);
    return *_fadePopupViewModel;
}

}  // namespace game
