/*
 * Shows interstitial and rewarded ads through the ads provider and keeps the game paused and
 * silent meanwhile. A request is first checked against the switches and a running ad, and an
 * interstitial also against the delay since the last ad. The provider then reports through
 * callbacks: OnShown stops time and music, and OnOver resumes them when the ad closes or fails
 * after appearing. The flags set by OnShown tell OnOver what there is to undo.
 */
#include "game/services/ads/AdsService.h"

#include <algorithm>
#include <utility>

#include "engine/input/InputControls.h"
#include "engine/loop/Clock.h"
#include "game/audio/music/MusicManager.h"
#include "game/common/Binding.h"
#include "game/common/RuntimeUtility.h"
#include "game/common/statistics/Analytics.h"
#include "game/common/time/ITimeScaleService.h"
#include "game/metagame/configuration/IAdConfiguration.h"
#include "game/metagame/configuration/IGameFeaturesConfiguration.h"
#include "game/metagame/core/IDateTimeProvider.h"
#include "game/metagame/services/IAdCheats.h"
#include "game/metagame/services/IGameStateStorage.h"
#include "game/metagame/services/IInternalStatsProvider.h"
#include "game/metagame/state/GameState.h"

namespace game {

BINDING(AdsService) { builder.Bind<IAdsService, AdsService>(); }

float AdsService::ReadyToShowAdsTime() const {
    // Never in the past: with the last ad at 100 s and a delay of 30 s, this gives 130 at time
    // 110, but 140 at time 140.
    return std::max(Clock::RealTime(),
                    _lastAdsShowTime + static_cast<float>(_adConfiguration->InterstitialDelaySeconds()));
}

void AdsService::ReleaseResources() const {
    if (_adConfiguration->ForceCallGC()) ResourcesUtility::UnloadUnusedAssets().Forget();
}

ShowAdResult AdsService::CheckInterstitial(const InterstitialPlacementName& placement, bool ignoreThrottle) const {
    // A request without a placement name skips the switch for single placements, but not the
    // general one.
    const bool isNamed = placement.Value() && !placement.Value()->empty();
    if (_adCheats->IsAdDisabled() || (isNamed && _adConfiguration->IsInterstitialDisabled(placement))) {
        return ShowAdResult::Disabled;
    }
    if (IsAdShowing()) return ShowAdResult::AdPlayingAlready;
    return !ignoreThrottle && ReadyToShowAdsTime() > Clock::RealTime() ? ShowAdResult::Throttled
                                                                       : ShowAdResult::Success;
}

ShowAdResult AdsService::ShowInterstitial(AdEvent onClose, AdFailed onFail, const InterstitialPlacementName& placement,
                                          bool ignoreThrottle) {
    ReleaseResources();
    const ShowAdResult result = CheckInterstitial(placement, ignoreThrottle);
    if (result != ShowAdResult::Success) {
        // The caller learns of a refusal twice, from onFail with an empty ad unit and from the
        // returned result.
        onFail("", NameOf(result));
        return result;
    }
    const auto onClosed = [this, onClose](const std::string& adUnitId) {
        _internalStatsProvider->WatchInterstitialAd();
        // The game is resumed before onClose, so the caller's code runs with time and music
        // restored.
        OnOver();
        CountAd();
        onClose(adUnitId);
    };
    return _adsProvider->ShowInterstitial({this, [this](const std::string&) { OnShown(); }}, {this, onClosed},
                                          FailedAfterAll(std::move(onFail)), placement);
}

/// Where ads are switched off, the reward is free.
ShowAdResult AdsService::ShowRewarded(AdEvent onComplete, Delegate<void()> onClosed, AdFailed onFail,
                                      const std::string& placement) {
    ReleaseResources();
    if (_adCheats->IsAdDisabled() || _gameFeaturesConfiguration->IsRewardedDisabled()) {
        // No ad opens here, so nothing is paused or counted, and onClosed is not called.
        onComplete("");
        return ShowAdResult::Success;
    }
    if (IsAdShowing()) {
        onFail("", "AdPlayingAlready");
        return ShowAdResult::AdPlayingAlready;
    }
    return _adsProvider->ShowRewarded(
        {this, [this](const std::string&) { OnShown(); }},
        {this,
         [this, onComplete](const std::string& adUnitId) {
             constexpr double FirstDay = 24 * 3600;  // s
             _internalStatsProvider->WatchRewardedAd();
             const TimeSpan age = _dateTimeProvider->UtcNow() - _gameStateStorage->Get()->CreatedAt;
             // Equality keeps the 11th ad from reporting again. A 10th ad 23 hours after the state
             // was created counts (82800 s of 86400), one after 25 hours does not.
             if (_internalStatsProvider->RewardedAdWatchedCount() == 10 && age.TotalSeconds() <= FirstDay) {
                 Analytics::Watched10RewardedAdsInFirstDay();
             }
             CountAd();
             onComplete(adUnitId);
         }},
        {this,
         [this, onClosed] {
             OnOver();
             onClosed();
         }},
        FailedAfterAll(std::move(onFail)), placement);
}

void AdsService::OnShown() {
    // A repeated call does not stop time again, so one reset in OnOver is enough.
    if (!std::exchange(_isShown, true)) _timeScaleService->SetTimeScale(0);
    // Remembered so that OnOver does not switch on music that was off before the ad.
    _isMusicOff = MusicManager::Instance().Enabled();
    if (_isMusicOff) MusicManager::Instance().Mute();
    _lastAdsShowTime = Clock::RealTime();
}
void AdsService::OnOver() {
    if (std::exchange(_isShown, false)) _timeScaleService->ResetTimeScale();
    if (std::exchange(_isMusicOff, false)) MusicManager::Instance().UnMute();
    // Set again at the end, so the delay before the next interstitial runs from the close of
    // either kind of ad, not from its start.
    _lastAdsShowTime = Clock::RealTime();
    InputControls::ReleaseAll();
}

/// If an ad fails after it has appeared, music and game must be resumed.
AdFailed AdsService::FailedAfterAll(AdFailed onFail) {
    return {this, [this, onFail](const std::string& adUnitId, const std::string& reason) {
                // A failure before the ad appeared leaves time, music and the delay untouched.
                if (_isShown) OnOver();
                onFail(adUnitId, reason);
            }};
}

void AdsService::CountAd() {
    _internalStatsProvider->WatchAd();
    // Interstitial and rewarded ads count together here, and equality reports only the moment the
    // total reaches the configured number.
    if (_internalStatsProvider->AdWatchedCount() ==
        _adConfiguration->AdWatchedNumberToTriggerAdsWatchedOptimization()) {
        Analytics::AdsWatchedOptimization();
    }
}

}  // namespace game
