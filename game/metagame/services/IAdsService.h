#pragma once
#include <string>

#include "engine/base/Delegate.h"
#include "engine/base/Type.h"
#include "engine/container/Implements.h"
#include "game/common/IInitializedService.h"

namespace game {
using namespace engine;

struct InterstitialPlacementName;

/// The result of trying to show an ad.
enum class ShowAdResult {
    Success,
    NotInitialized,
    NotReady,
    Throttled,  // too soon after the last
    Disabled,
    NoInternet,
    AdLoadingInterrupted,
    LowFreeRAM,
    AdPlayingAlready,
};
DESCRIBE_ENUM(ShowAdResult, Success, NotInitialized, NotReady, Throttled, Disabled, NoInternet, AdLoadingInterrupted,
              LowFreeRAM, AdPlayingAlready)
/// Receives the ad unit's id and the reason.
using AdFailed = Delegate<void(const std::string&, const std::string&)>;
using AdEvent = Delegate<void(const std::string&)>;  // the ad unit's id

/// The source of ads: a network of many buyers, or a stand-in.
class IAdsProvider : public Extends<IInitializedService> {
public:
    virtual bool IsAdShowing() const = 0;
    virtual bool IsRewardedReady() const = 0;
    virtual bool IsInterstitialReady() const = 0;
    virtual void LoadInterstitial() = 0;
    virtual ShowAdResult ShowInterstitial(AdEvent onShow, AdEvent onClose, AdFailed onFail,
                                          const InterstitialPlacementName& placement) = 0;
    virtual void ClearInterstitialCallbacks() = 0;
    virtual void LoadRewarded() = 0;
    virtual ShowAdResult ShowRewarded(AdEvent onShow, AdEvent onComplete, Delegate<void()> onClosed, AdFailed onFail,
                                      const std::string& placement) = 0;
};

class IAdsService : public Extends<IInitializedService> {
public:
    virtual bool IsAdShowing() const = 0;
    virtual float ReadyToShowAdsTime() const = 0;  // earliest unscaled time for the next interstitial
    virtual bool IsRewardedReady() const = 0;
    virtual bool IsInterstitialReady() const = 0;
    virtual void LoadInterstitial() = 0;
    virtual void LoadRewarded() = 0;
    virtual ShowAdResult ShowInterstitial(AdEvent onClose, AdFailed onFail, const InterstitialPlacementName& placement,
                                          bool ignoreThrottle = false) = 0;
    virtual ShowAdResult ShowRewarded(AdEvent onComplete, Delegate<void()> onClosed, AdFailed onFail,
                                      const std::string& placement) = 0;
};

}  // namespace game
