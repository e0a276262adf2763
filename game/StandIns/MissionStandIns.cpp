#include "engine/container/Implements.h"
#include "engine/loop/Waits.h"
#include "game/GameServices/Revive/IReviveCharacterService.h"
#include "game/Infrastructure/Installers/Binding.h"
#include "game/UI/Services/ICountdownPopupService.h"
#include "game/UI/Services/IFadePopupService.h"
#include "game/UI/Services/IProgressBarPopupController.h"

namespace game {
namespace {

/// The screen stays as it is; the time passes all the same.
class NoFades final : public Implements<IFadePopupService> {
public:
    Task<> ShowAsync(float minimalDuration) override { co_await RealSeconds{minimalDuration}; }
    Task<> ShowWithDelayAsync(float delay, float minimalDuration, CancellationToken cancellationToken) override {
        co_await RealSeconds{delay + minimalDuration, cancellationToken};
    }
    Task<> HideAsync(float minimalDuration) override { co_await RealSeconds{minimalDuration}; }
    void HideImmediately() override {}
};
class NoCountdowns final : public Implements<ICountdownPopupService> {
public:
    Task<> CountdownAsync(int seconds, CountdownMessageConfig, CancellationToken cancellationToken) override {
        co_await RealSeconds{static_cast<float>(seconds), cancellationToken};
    }
};
class NoProgressBar final : public Implements<IProgressBarPopupController> {
public:
    void Show(const ProgressBarPopupConfig&, GameplayActivityType) override {}
    void Hide() override {}
    void SetProgress(float) override {}
    void SetProgressText(const std::string&) override {}
    void EnableClock(bool) override {}
};
class NoCounter final : public Implements<ICounterPopupController> {
public:
    void Show(GameplayActivityType) override {}
    void Hide() override {}
    void SetCounterText(const std::string&) override {}
};
class NoRevival final : public Implements<IReviveCharacterService> {
public:
    Task<bool> TryRespawnAsync(CancellationToken) override { co_return false; }
};

}  // namespace

STAND_IN(FadePopupService) { builder.BindInterfacesTo<NoFades>(); }
STAND_IN(CountdownPopupService) { builder.BindInterfacesTo<NoCountdowns>(); }
STAND_IN(ProgressBarPopupController) { builder.BindInterfacesTo<NoProgressBar>(); }
STAND_IN(CounterPopupController) { builder.BindInterfacesTo<NoCounter>(); }
STAND_IN(ReviveCharacterService) { builder.BindInterfacesTo<NoRevival>(); }

}  // namespace game
