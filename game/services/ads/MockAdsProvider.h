#pragma once
#include "game/metagame/services/IAdsService.h"

namespace game {

/// Shows no ads: each request ends at once with the given result. For play without an ad network.
class MockAdsProvider final : public Implements<IAdsProvider> {
public:
    explicit MockAdsProvider(ShowAdResult showAdResult) : _showAdResult(showAdResult) {}

    bool IsInitialized() const override { return _isInitialized; }
    // Changes the flag alone: no callback runs, and the preset result stays as it is.
    void SetIsInitialized(bool isInitialized) { _isInitialized = isInitialized; }
    void Initialize(Delegate<void(bool)> action) override;
    // A request is over before its call returns, so there is no time in which an ad could be
    // showing.
    bool IsAdShowing() const override { return false; }
    // Only NotReady makes this false; with NoInternet an ad is offered and its request then fails.
    bool IsRewardedReady() const override { return _showAdResult != ShowAdResult::NotReady; }
    bool IsInterstitialReady() const override { return IsRewardedReady(); }
    void LoadInterstitial() override {}
    void LoadRewarded() override {}
    void ClearInterstitialCallbacks() override {}
    ShowAdResult ShowInterstitial(AdEvent onShow, AdEvent onClose, AdFailed onFail,
                                  const InterstitialPlacementName& placement) override;
    ShowAdResult ShowRewarded(AdEvent onShow, AdEvent onComplete, Delegate<void()> onClosed, AdFailed onFail,
                              const std::string& placement) override;

private:
    ShowAdResult _showAdResult;
    bool _isInitialized = false;
};

}  // namespace game
