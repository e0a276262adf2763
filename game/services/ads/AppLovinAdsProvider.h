/*
 * Declares a provider that treats both ad formats alike by keeping what differs in a Channel:
 * format, account, callbacks and a container for the reload routine. The public methods only
 * choose the channel; the private ones do the work for whichever they get. Both channels share one
 * watchdog, so a request in one format takes over the wait of the other. Callbacks are kept per
 * channel and replaced by the next accepted request.
 */
#pragma once
#include <optional>
#include <string>

#include "engine/container/Implements.h"
#include "engine/loop/Routine.h"
#include "engine/services/AdNetwork.h"
#include "game/metagame/services/IAdsService.h"

namespace game {

class IAdConfiguration;
class IAppLovinAdConfiguration;
class ICoroutineContainer;
class IFirebaseAnalyticService;
class IGameFeaturesConfiguration;

/// Keeps one ad of each format loaded at the ad network, and shows them. A requested ad that never appears counts as
/// failed after a while.
class AppLovinAdsProvider final : public Implements<IAdsProvider> {
public:
    AppLovinAdsProvider(IFirebaseAnalyticService* firebaseAnalyticService,
                        IAppLovinAdConfiguration* appLovinAdConfiguration,
                        IGameFeaturesConfiguration* gameFeaturesConfiguration, IAdConfiguration* adConfiguration);
    // Gives back the three routine containers, which were borrowed from the runner and aren't
    // deleted here.
    ~AppLovinAdsProvider();

    bool IsInitialized() const override;
    void Initialize(Delegate<void(bool)> action) override;
    bool IsAdShowing() const override { return _interstitial.IsShown || _rewarded.IsShown; }
    bool IsRewardedReady() const override { return IsReady(_rewarded); }
    bool IsInterstitialReady() const override { return IsReady(_interstitial); }
    void LoadInterstitial() override { Load(_interstitial, _interstitial.Unit()); }
    void LoadRewarded() override { Load(_rewarded, _rewarded.Unit()); }
    ShowAdResult ShowInterstitial(AdEvent onShow, AdEvent onClose, AdFailed onFail,
                                  const InterstitialPlacementName& placement) override;
    // Only the callbacks go. An interstitial on screen stays marked as shown, and when it closes
    // the next one is still loaded.
    void ClearInterstitialCallbacks() override { _interstitial.Told = {}; }
    ShowAdResult ShowRewarded(AdEvent onShow, AdEvent onComplete, Delegate<void()> onClosed, AdFailed onFail,
                              const std::string& placement) override;

private:
    /// Callbacks of the latest request for an ad.
    struct Listeners {
        AdEvent OnShow, OnClose, OnComplete;
        Delegate<void()> OnClosed;
        AdFailed OnFail;
    };
    // The constructor fills the first three fields by position, so their order matters. The rest
    // start from their defaults: not shown, no callbacks.
    struct Channel {
        AdFormat Format;
        const IAppLovinAdConfiguration* Account;
        ICoroutineContainer* Reload;
        // Set when the network is asked, cleared when the ad is hidden or fails to display.
        bool IsShown = false;  // or requested
        Listeners Told{};
        const std::string& Unit() const;
    };

    bool IsReady(const Channel& channel) const;
    static void Load(const Channel& channel, const std::string& unit);
    ShowAdResult Show(Channel& channel, Listeners listeners, const std::optional<std::string>& placement);
    void OnStarted(bool isWell);
    void Follow(Channel& channel);
    void OnDisplayFailed(Channel& channel, const std::string& unit, const std::string& reason);
    void OnHidden(Channel& channel, const std::string& unit);
    void OnRevenuePaid(const Channel& channel, const AdInfo& info);
    // Takes the text by value because it is used after a wait; the channel is a pointer and must
    // still exist then.
    static Routine LoadLater(const Channel* channel, std::string unit);
    Routine WaitForDisplay(Channel* channel, std::string unit, std::string placement);

    IFirebaseAnalyticService* _firebaseAnalyticService;
    IAppLovinAdConfiguration* _appLovinAdConfiguration;
    IGameFeaturesConfiguration* _gameFeaturesConfiguration;
    IAdConfiguration* _adConfiguration;
    Channel _interstitial, _rewarded;
    ICoroutineContainer* _watchdog;  // for the latest requested ad
    // Kept because the network's start ends later, in OnStarted, which passes on whether it went
    // well.
    Delegate<void(bool)> _initializeSdkCallback;
};

}  // namespace game
