#pragma once
#include "engine/container/Implements.h"
#include "game/ui/services/IFadePopupService.h"

namespace game {

struct FadePopupViewModel;
struct IWindowProvider;

/// Minimum durations are in real time, like the fade itself, so a pause doesn't leave the screen dark.
class FadePopupService final : public Implements<IFadePopupService> {
public:
    explicit FadePopupService(IWindowProvider* windowProvider) : _windowProvider(windowProvider) {}
    Task<> ShowAsync(float minimalDuration) override;
    Task<> ShowWithDelayAsync(float delay, float minimalDuration, CancellationToken cancellationToken) override;
    Task<> HideAsync(float minimalDuration) override;
    void HideImmediately() override;

private:
    Task<> FadeAsync(bool isShown, float minimalDuration);
    FadePopupViewModel& ViewModel();

    IWindowProvider* _windowProvider;
    FadePopupViewModel* _fadePopupViewModel = nullptr;
    int _hides = 0;  // so far; each also ends the wait of an earlier Show
};

}  // namespace game
