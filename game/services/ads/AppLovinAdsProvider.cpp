/*
 * Drives two ad channels, interstitial and rewarded, through the same cycle: load, show, close or
 * fail, load again. Once the network has started, its notifications are tied to the channels and
 * the first ads are requested. A show request stores the caller's callbacks in the channel and
 * starts a watchdog; the network's notifications, or the watchdog when none comes in time, then
 * lead to those callbacks. Both endings, closed and not displayed, clear the shown flag and ask
 * for the next ad. Paid impressions are reported to the statistics services on the side.
 */
#include "game/services/ads/AppLovinAdsProvider.h"

#include <utility>

#include "engine/audio/AudioOutput.h"
#include "engine/audio/AudioSource.h"
#include "engine/loop/Waits.h"
#include "engine/program/Application.h"
#include "engine/program/Window.h"
#include "engine/services/Attribution.h"
#include "engine/services/Haptics.h"
#include "game/common/Binding.h"
#include "game/common/routines/CoroutineRunnerRoot.h"
#include "game/common/statistics/Analytics.h"
#include "game/metagame/configuration/IAdConfiguration.h"
#include "game/metagame/configuration/IAppLovinAdConfiguration.h"
#include "game/metagame/configuration/IGameFeaturesConfiguration.h"
#include "game/services/ads/AdRecords.h"
#include "game/services/remote/FirebaseAnalyticService.h"

namespace game {

BINDING(AppLovinAdsProvider) { builder.Bind<IAdsProvider, AppLovinAdsProvider>(); }

namespace {

constexpr const char* PlatformName = "AppLovin";

/// A video may have taken over the speakers without giving them back.
void RestoreAudio() {
    // With the window closed or hidden nothing is touched, so no sound starts while the player
    // can't see the game.
    if (!Window::IsOpen() || Window::IsHidden()) return;
    AudioOutput::Apply(AudioOutput::Configuration());
    for (AudioSource* source : AudioSource::All()) {
        if (source->PlaysAtOnce) source->Play();
    }
}

}  // namespace

// Read from the configuration at each call. An empty unit means the format isn't in use: it is
// neither loaded nor ready.
const std::string& AppLovinAdsProvider::Channel::Unit() const {
    return Format == AdFormat::Rewarded ? Account->RewardedAdUnitId() : Account->InterstitialAdUnitId();
}

AppLovinAdsProvider::AppLovinAdsProvider(IFirebaseAnalyticService* firebaseAnalyticService,
                                         IAppLovinAdConfiguration* appLovinAdConfiguration,
                                         IGameFeaturesConfiguration* gameFeaturesConfiguration,
                                         IAdConfiguration* adConfiguration)
    : _firebaseAnalyticService(firebaseAnalyticService),
      _appLovinAdConfiguration(appLovinAdConfiguration),
      _gameFeaturesConfiguration(gameFeaturesConfiguration),
      _adConfiguration(adConfiguration),
      _interstitial{AdFormat::Interstitial, appLovinAdConfiguration, CoroutineRunnerRoot::Instance().GetContainer()},
      _rewarded{AdFormat::Rewarded, appLovinAdConfiguration, CoroutineRunnerRoot::Instance().GetContainer()},
      _watchdog(CoroutineRunnerRoot::Instance().GetContainer()) {}
// Waiting routines hold pointers to this object and its channels, so the containers are given back
// before those are gone.
AppLovinAdsProvider::~AppLovinAdsProvider() {
    for (ICoroutineContainer* routine : {_interstitial.Reload, _rewarded.Reload, _watchdog}) routine->Recycle();
}

// ---- start

bool AppLovinAdsProvider::IsInitialized() const { return AdNetwork::Current().IsStarted(); }

void AppLovinAdsProvider::Initialize(Delegate<void(bool)> action) {
    _initializeSdkCallback = std::move(action);
    if (IsInitialized()) return;
    AdNetwork& network = AdNetwork::Current();
    // Subscribed before Start, so that even a start that ends at once is heard.
    network.OnStarted().Add({this, &AppLovinAdsProvider::OnStarted});
    network.SetKey(_appLovinAdConfiguration->SdkKey());
    network.SetVerboseLogging(_appLovinAdConfiguration->IsVerboseLogging());
    network.Start();
}

void AppLovinAdsProvider::OnStarted(bool isWell) {
    for (Channel* channel : {&_interstitial, &_rewarded}) {
        // Must come before the first Load: a failed load is retried only from the LoadFailed
        // handler, and that is added here.
        Follow(*channel);
        Load(*channel, channel->Unit());
    }
    AdNetwork::Current().SetPartnerOptions({"LDU"}, 0, 0);
    _initializeSdkCallback(isWell);
}

// Adds handlers without removing earlier ones, so it is meant to run once per channel. The
// handlers keep a reference to the channel, which therefore has to stay at its address, as a
// member of the provider does.
void AppLovinAdsProvider::Follow(Channel& channel) {
    AdNotifications& told = AdNetwork::Current().Of(channel.Format);
    told.Loaded.Add({this, [this](const std::string& unit, const AdInfo& info) {
                         if (!_gameFeaturesConfiguration->IsAdLoadingAnalyticsEnabled()) return;
                         Analytics::AdLoaded(unit, AdRecords::Write(info));
                     }});
    told.LoadFailed.Add({this, [this, &channel](const std::string& unit, const AdError& error) {
                             // Stands before the analytics check, because the retry is needed
                             // whether or not loading is reported.
                             channel.Reload->Start(LoadLater(&channel, unit));
                             if (!_gameFeaturesConfiguration->IsAdLoadingAnalyticsEnabled()) return;
                             Analytics::AdLoadFailed(unit, AdRecords::Write(error));
                         }});
    told.Displayed.Add({this, [this, &channel](const std::string& unit, const AdInfo&) {
                            // The ad has appeared, so the wait must end here; otherwise an ad that
                            // is playing would be reported as not displayed.
                            _watchdog->Stop();
                            channel.Told.OnShow(unit);
                        }});
    told.DisplayFailed.Add({this, [this, &channel](const std::string& unit, const AdError&, const AdInfo&) {
                                OnDisplayFailed(channel, unit, "DisplayFailed");
                            }});
    told.Hidden.Add({this, [this, &channel](const std::string& unit, const AdInfo&) { OnHidden(channel, unit); }});
    told.RevenuePaid.Add(
        {this, [this, &channel](const std::string&, const AdInfo& info) { OnRevenuePaid(channel, info); }});
    told.RewardReceived.Add({this, [&channel](const std::string& unit, const std::string&, int, const AdInfo&) {
                                 // A reward without a unit counts as a failure. The callbacks stay
                                 // in the channel after the ad is closed, so a reward that arrives
                                 // after Hidden still reaches its listener.
                                 if (unit.empty()) return channel.Told.OnFail("", "EmptyAdUnitId");
                                 channel.Told.OnComplete(unit);
                             }});
}

// ---- loading

bool AppLovinAdsProvider::IsReady(const Channel& channel) const {
    // The empty unit is sorted out first, so the network is never asked about it here.
    return !channel.Unit().empty() && AdNetwork::Current().IsReady(channel.Format, channel.Unit());
}

void AppLovinAdsProvider::Load(const Channel& channel, const std::string& unit) {
    AdNetwork& network = AdNetwork::Current();
    // Does nothing when an ad is ready, so the game, the retry and the end of a show can all call
    // it without keeping count.
    if (!unit.empty() && !network.IsReady(channel.Format, unit)) network.Load(channel.Format, unit);
}

/// Waits in real time, as ads are also requested while the game is paused.
Routine AppLovinAdsProvider::LoadLater(const Channel* channel, std::string unit) {
    // The unit is held by value, as the text from the notification may be gone after the wait. If
    // the new load fails too, LoadFailed starts this routine again, so attempts go on about 3
    // seconds after each failure, without a limit.
    co_await RealSeconds{3};
    Load(*channel, unit);
}

// ---- showing

ShowAdResult AppLovinAdsProvider::ShowInterstitial(AdEvent onShow, AdEvent onClose, AdFailed onFail,
                                                   const InterstitialPlacementName& placement) {
    std::optional<std::string> name;
    if (placement.Value()) name = std::string(*placement.Value());
    return Show(_interstitial, {std::move(onShow), std::move(onClose), nullptr, nullptr, std::move(onFail)}, name);
}
ShowAdResult AppLovinAdsProvider::ShowRewarded(AdEvent onShow, AdEvent onComplete, Delegate<void()> onClosed,
                                               AdFailed onFail, const std::string& placement) {
    // Filled in the order of the fields: show, close, complete, closed, fail. Rewarded ads leave
    // close empty, interstitials leave complete and closed empty.
    return Show(_rewarded, {std::move(onShow), nullptr, std::move(onComplete), std::move(onClosed), std::move(onFail)},
                placement);
}

ShowAdResult AppLovinAdsProvider::Show(Channel& channel, Listeners listeners,
                                       const std::optional<std::string>& placement) {
    // The order decides which reason is given. A ready ad is shown even without a connection,
    // since readiness is asked first; without a ready ad, the connection tells NotReady from
    // NoInternet.
    const ShowAdResult result = !IsInitialized()            ? ShowAdResult::NotInitialized
                                : IsReady(channel)          ? ShowAdResult::Success
                                : Application::HasNetwork() ? ShowAdResult::NotReady
                                                            : ShowAdResult::NoInternet;
    if (result != ShowAdResult::Success) {
        // Uses the new listeners directly and leaves those in the channel alone, so a refused
        // request doesn't take the callbacks from an ad still open.
        listeners.OnFail("", NameOf(result));
        return result;
    }
    // Callbacks, flag and watchdog are all set before the network is asked, as its answer may come
    // during the call. A watchdog started afterwards would miss the Displayed that should stop it.
    channel.Told = std::move(listeners);
    channel.IsShown = true;
    Haptics::Current().Release();
    _watchdog->Start(WaitForDisplay(&channel, channel.Unit(), placement.value_or("")));
    AdNetwork::Current().Show(channel.Format, channel.Unit(), placement);
    return result;
}

Routine AppLovinAdsProvider::WaitForDisplay(Channel* channel, std::string unit, std::string placement) {
    co_await RealSeconds{_adConfiguration->DelayToNotStartedAdCallback()};
    // Reached only if nothing stopped the watchdog within the configured delay. From here on it is
    // treated like a failure told by the network.
    Analytics::AdWatchFailed(unit, placement, channel->Format == AdFormat::Rewarded, "NotDisplayed");
    OnDisplayFailed(*channel, unit, "NotDisplayed");
}

void AppLovinAdsProvider::OnDisplayFailed(Channel& channel, const std::string& unit, const std::string& reason) {
    _watchdog->Stop();
    // Cleared before the callback, so a listener that asks IsAdShowing already gets false for this
    // channel.
    channel.IsShown = false;
    channel.Told.OnFail(unit, reason);
    Haptics::Current().Initialise();
    Load(channel, unit);
}

void AppLovinAdsProvider::OnHidden(Channel& channel, const std::string& unit) {
    _watchdog->Stop();
    channel.IsShown = false;
    // Both kinds of close callback are called for either format, though a request fills only one
    // of them. This relies on an empty delegate being callable without effect.
    channel.Told.OnClose(unit);
    channel.Told.OnClosed();
    RestoreAudio();
    Haptics::Current().Initialise();
    Load(channel, unit);
}

void AppLovinAdsProvider::OnRevenuePaid(const Channel& channel, const AdInfo& info) {
    Attribution::Current().Send(AdRevenue{PlatformName, info.Revenue, "USD", info.Network, info.Unit, info.Placement});
    const EventData data{{"ad_platform", PlatformName},
                         {"ad_source", info.Network},
                         {"ad_unit_name", info.Unit},
                         {"ad_format", info.Format},
                         {"value", info.Revenue},
                         {"placement", info.Placement},
                         {"currency", "USD"}};
    // The data is a local object passed by pointer; SendEvent reads it before it returns. The
    // value goes as a number, with its currency beside it.
    _firebaseAnalyticService->SendEvent("ad_impression", &data);
    Analytics::AdWatchPaid(info.Unit, info.Placement, channel.Format == AdFormat::Rewarded);
}

}  // namespace game
