#include <algorithm>

#include "engine/container/Implements.h"
#include "engine/loop/Clock.h"
#include "engine/loop/Waits.h"
#include "game/activities/countdowns/AcceptMissionEffect.h"
#include "game/activities/countdowns/ILaunchMissionCountdownService.h"
#include "game/activities/countdowns/LaunchMissionCountdownSettings.h"
#include "game/common/AssertUtils.h"
#include "game/common/Binding.h"
#include "game/common/configs/ConfigProviderService.h"
#include "game/common/pools/PoolsStorage.h"
#include "game/ui/binding/IWindowProvider.h"
#include "game/ui/popups/countdown/CountdownPopupViewModel.h"

namespace game {

DESCRIBE_DERIVED(AcceptMissionEffect, AbstractPoolableElement)

namespace {

class LaunchMissionCountdownService final : public Implements<ILaunchMissionCountdownService> {
public:
    LaunchMissionCountdownService(PoolsStorage* poolsStorage, IWindowProvider* windowProvider,
                                  IConfigProviderService* configProviderService)
        : _poolsStorage(poolsStorage),
          _windowProvider(windowProvider),
          _settings(AssertUtils::NotNull(configProviderService->Get<LaunchMissionCountdownSettings>(),
                                         "LaunchMissionCountdownSettings")) {}

    Task<> CountdownAsync(LaunchMissionCountdownConfig config, CancellationToken cancellationToken) override {
        Ref<AcceptMissionEffect> effect = _poolsStorage->RetrieveElement<AcceptMissionEffect>(_settings.effectName);
        if (effect) effect->GetTransform().SetPosition(config.Position);
        auto* popup = _windowProvider->GetPopup<ProgressBarCountdownPopupViewModel>(true);
        popup->Icon.SetValue(config.Icon);
        popup->Color.SetValue(config.Color);
        popup->IsActive.SetValue(true);
        for (float elapsed = 0; elapsed < _settings.duration && !cancellationToken.IsCancelled();) {
            elapsed += Clock::Delta();
            popup->Progress.SetValue(std::clamp(elapsed / _settings.duration, 0.0f, 1.0f));
            co_await NextFrame{};
        }
        popup->IsActive.SetValue(false);
        if (effect) effect->ReturnElement();
        cancellationToken.ThrowIfCancelled();
    }

private:
    PoolsStorage* _poolsStorage;
    IWindowProvider* _windowProvider;
    const LaunchMissionCountdownSettings& _settings;
};

}  // namespace

BINDING(LaunchMissionCountdownService) {
    builder.Bind<ILaunchMissionCountdownService, LaunchMissionCountdownService>();
}

}  // namespace game
