#include "game/Features/Ads/IInterstitialService.h"
#include "game/Features/TriggerableActions/TriggerableActions.h"
#include "game/Infrastructure/Installers/Binding.h"
#include "game/Units/CoreUnit/IUnit.h"
#include "game/Units/CoreUnit/State/IUnitState.h"
#include "game/Units/Player/IPlayerProvider.h"
#include "game/Velmora/Common/Metagame/Configuration/IAdConfiguration.h"
#include "game/Velmora/Common/Metagame/Services/IActivityStatsProvider.h"
#include "game/Velmora/Common/Metagame/Services/IInternalStatsProvider.h"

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
