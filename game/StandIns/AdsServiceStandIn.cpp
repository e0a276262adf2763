/*
 * Binds an ads service that does not start and has no ad to show. Readiness questions get false,
 * loading does nothing, and both show methods refuse with the same result, so callers go the way
 * they would without ads.
 */
#include "engine/container/Implements.h"
#include "game/Infrastructure/Installers/Binding.h"
#include "game/Services/AdsService/IAdsService.h"

namespace game {
namespace {

class NoAds final : public Implements<IAdsService> {
public:
    bool IsInitialized() const override { return false; }
    // Answers at once, inside the call, so whoever waits for the result is not left waiting.
    void Initialize(Delegate<void(bool)> action) override { action(false); }
    bool IsAdShowing() const override { return false; }
    float ReadyToShowAdsTime() const override { return 0; }
    bool IsRewardedReady() const override { return false; }
    bool IsInterstitialReady() const override { return false; }
    void LoadInterstitial() override {}
    void LoadRewarded() override {}
    // The callbacks are dropped without being called; the returned value is the only answer.
    ShowAdResult ShowInterstitial(AdEvent, AdFailed, const InterstitialPlacementName&, bool) override {
        return ShowAdResult::NotInitialized;
    }
    ShowAdResult ShowRewarded(AdEvent, Delegate<void()>, AdFailed, const std::string&) override {
        return ShowAdResult::NotInitialized;
    }
};

}  // namespace

STAND_IN(AdsService) { builder.Bind<IAdsService, NoAds>(); }

}  // namespace game
