#include "game/ui/services/FadePopupService.h"

#include <memory>

#include "engine/loop/Clock.h"
#include "engine/loop/Waits.h"
#include "game/common/Binding.h"
#include "game/ui/binding/IWindowProvider.h"
#include "game/ui/popups/loading/LoadingPopupViewModel.h"

namespace game {

BINDING(FadePopupService) { builder.Bind<IFadePopupService, FadePopupService>(); }

/// Waits while a window stops the game, as the map behind a dark screen couldn't be seen, and nothing would clear it.
Task<> FadePopupService::ShowAsync(float minimalDuration) {
    const int hides = _hides;
    while (Clock::TimeScale() == 0) co_await NextFrame{};
    if (hides == _hides) co_await FadeAsync(true, minimalDuration);
}
Task<> FadePopupService::HideAsync(float minimalDuration) {
    ++_hides;
    return FadeAsync(false, minimalDuration);
}

/// A caller who cancels the wait gets the fade at once.
Task<> FadePopupService::ShowWithDelayAsync(float delay, float minimalDuration, CancellationToken cancellationToken) {
    co_await Quiet(Seconds{delay, cancellationToken});
    co_await ShowAsync(minimalDuration);
}

void FadePopupService::HideImmediately() {
    ++_hides;
    ViewModel().Hide().Execute(nullptr);
}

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
