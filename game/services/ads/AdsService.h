/*
 * Passes questions about start, readiness and display straight to the ads provider, so none of
 * those answers is stored here, where it could get out of date. Requests to load release resources
 * first and only then reach the provider. What the service keeps itself are two flags and the time
 * of the last ad. The collaborators come as plain pointers that are stored but not deleted, so
 * they must outlive the service.
 */
#pragma once
#include <limits>

#include "engine/container/Implements.h"
#include "game/metagame/services/IAdsService.h"

namespace game {

class IAdCheats;
class IAdConfiguration;
class IDateTimeProvider;
class IGameFeaturesConfiguration;
class IGameStateStorage;
class IInternalStatsProvider;
class ITimeScaleService;

/// All ads go through here. It decides when one may come, pauses music and game meanwhile, and counts them.
class AdsService final : public Implements<IAdsService> {
public:
    AdsService(IAdsProvider* adsProvider, IGameStateStorage* gameStateStorage,
               IInternalStatsProvider* internalStatsProvider, IDateTimeProvider* dateTimeProvider,
               IAdConfiguration* adConfiguration, IGameFeaturesConfiguration* gameFeaturesConfiguration,
               IAdCheats* adCheats, ITimeScaleService* timeScaleService)
        : _adsProvider(adsProvider),
          _gameStateStorage(gameStateStorage),
          _internalStatsProvider(internalStatsProvider),
          _dateTimeProvider(dateTimeProvider),
          _adConfiguration(adConfiguration),
          _gameFeaturesConfiguration(gameFeaturesConfiguration),
          _adCheats(adCheats),
          _timeScaleService(timeScaleService) {}

    bool IsInitialized() const override { return _adsProvider->IsInitialized(); }
    void Initialize(Delegate<void(bool)> action) override { _adsProvider->Initialize(std::move(action)); }
    bool IsAdShowing() const override { return _adsProvider->IsAdShowing(); }
    float ReadyToShowAdsTime() const override;
    bool IsRewardedReady() const override { return _adsProvider->IsRewardedReady(); }
    bool IsInterstitialReady() const override { return _adsProvider->IsInterstitialReady(); }
    void LoadInterstitial() override {
        // Memory is freed before the provider starts to load, so that old resources and a new
        // video needn't fit side by side. The reloads AppLovinAdsProvider starts itself, after a
        // close or a failed load, don't come through here.
        ReleaseResources();
        _adsProvider->LoadInterstitial();
    }
    void LoadRewarded() override {
        ReleaseResources();
        _adsProvider->LoadRewarded();
    }
    ShowAdResult ShowInterstitial(AdEvent onClose, AdFailed onFail, const InterstitialPlacementName& placement,
                                  bool ignoreThrottle) override;
    ShowAdResult ShowRewarded(AdEvent onComplete, Delegate<void()> onClosed, AdFailed onFail,
                              const std::string& placement) override;

private:
    void ReleaseResources() const;  // videos need much memory
    // Const, so a check alone can't move the throttle time or change the flags.
    ShowAdResult CheckInterstitial(const InterstitialPlacementName& placement, bool ignoreThrottle) const;
    void OnShown();
    void OnOver();
    AdFailed FailedAfterAll(AdFailed onFail);
    void CountAd();

    IAdsProvider* _adsProvider;
    IGameStateStorage* _gameStateStorage;
    IInternalStatsProvider* _internalStatsProvider;
    IDateTimeProvider* _dateTimeProvider;
    IAdConfiguration* _adConfiguration;
    IGameFeaturesConfiguration* _gameFeaturesConfiguration;
    IAdCheats* _adCheats;
    ITimeScaleService* _timeScaleService;
    bool _isShown = false;
    bool _isMusicOff = false;                                       // because of an ad
    // Starts at the lowest float, so before the first ad the time since the last one comes out at
    // about 3.4e38 s, longer than any pause between ads. A start at 0 would look like an ad at
    // second 0.
    float _lastAdsShowTime = std::numeric_limits<float>::lowest();  // s, unscaled; when one last opened or closed
};

}  // namespace game
