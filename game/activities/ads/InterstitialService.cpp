#include "game/activities/triggers/TriggerableActions.h"
#include "game/common/Binding.h"
#include "game/metagame/configuration/IAdConfiguration.h"
#include "game/metagame/progress/IActivityStatsProvider.h"
#include "game/metagame/services/IInternalStatsProvider.h"
#include "game/services/ads/IInterstitialService.h"
#include "game/units/IUnit.h"
#include "game/units/player/IPlayerProvider.h"
#include "game/units/state/IUnitState.h"

namespace game {
namespace {

class InterstitialService final : public Implements<IInterstitialService> {
public:
    InterstitialService(IAdsService* adsService, IAdConfiguration* adConfiguration, IPlayerProvider* playerProvider,
                        IActivityStatsProvider* activityStatsProvider, IInternalStatsProvider* internalStatsProvider)
        : _adsService(adsService),
          _adConfiguration(adConfiguration),
          _playerProvider(playerProvider),
          _activityStatsProvider(activityStatsProvider),
          _internalStatsProvider(internalStatsProvider) {}

    Task<bool> TryShowAsync(InterstitialPlacementName placementName) override {
        if (!CanShowAds()) co_return false;
        ShowInterstitialTriggerableAction ad(_adsService, placementName);
        co_await ad.Trigger();
        co_return true;
    }

private:
    bool CanShowAds() const {
        return (_adConfiguration->ShowInterstitialInBattle() || !IsInBattle()) &&
               _activityStatsProvider->GetCompletedActivityCount() >= _adConfiguration->InterstitialStartLevel() &&
               _internalStatsProvider->InGameDuration() >=
                   static_cast<float>(_adConfiguration->PlaytimeToStartInterstitial());
    }
    bool IsInBattle() const {
        return _playerProvider->IsPlayerExist() && _playerProvider->Player()->State()->InBattle().Value();
    }

    IAdsService* _adsService;
    IAdConfiguration* _adConfiguration;
    IPlayerProvider* _playerProvider;
    IActivityStatsProvider* _activityStatsProvider;
    IInternalStatsProvider* _internalStatsProvider;
};

}  // namespace

BINDING(InterstitialService) { builder.Bind<IInterstitialService, InterstitialService>(); }

}  // namespace game
