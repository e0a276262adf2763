/*
 * Checks at intervals whether an interstitial and a rewarded ad are ready, and asks the ads
 * service to load what is missing. Initialize reads the switch once and starts an endless loop
 * that nobody awaits, so both injected pointers must stay valid as long as it runs.
 */
#include "engine/base/Log.h"
#include "engine/container/Implements.h"
#include "engine/loop/Waits.h"
#include "engine/program/Application.h"
#include "game/common/Binding.h"
#include "game/common/INeedInitialize.h"
#include "game/metagame/configuration/IAdConfiguration.h"
#include "game/metagame/services/IAdsService.h"

namespace game {
namespace {

/// Makes sure that there is always an ad ready to show.
class AdReadinessMonitoringService final : public Implements<INeedInitialize> {
public:
    AdReadinessMonitoringService(IAdsService* adsService, IAdConfiguration* adConfiguration)
        : _adsService(adsService), _adConfiguration(adConfiguration) {}
    void Initialize() override {
        if (_adConfiguration->IsAdReadinessMonitoringEnabled()) Watch().Forget();
    }

private:
    Task<> Watch() {
        for (;;) {
            // Without a network or an initialized ads service this round does nothing; the next
            // one tries again after the usual wait.
            if (_adsService->IsInitialized() && Application::HasNetwork()) LoadMissing();
            // The interval is read anew each round, so a changed value counts from the next wait.
            co_await RealSeconds{static_cast<float>(_adConfiguration->CheckAdLoadedIntervalSeconds())};
        }
    }
    void LoadMissing() {
        if (!_adsService->IsInterstitialReady()) {
            Log::Info("[AdReadinessMonitoringService] Start loading Interstitial Ad.");
            _adsService->LoadInterstitial();
        }
        if (!_adsService->IsRewardedReady()) {
            Log::Info("[AdReadinessMonitoringService] Start loading Rewarded Ad.");
            _adsService->LoadRewarded();
        }
    }

    IAdsService* _adsService;
    IAdConfiguration* _adConfiguration;
};

}  // namespace

BINDING(AdReadinessMonitoringService) { builder.BindInterfacesTo<AdReadinessMonitoringService>(); }

}  // namespace game
