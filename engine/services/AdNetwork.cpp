/*
 * Stands in for a real ad service on the desktop, with timers in place of downloads. Load waits
 * and then puts the format and unit into _ready; Show takes them out again, so each successful
 * load is good for one showing. Results come as notifications from Of(format), after a wait, and
 * so not before Load or Show has returned. The work runs in coroutines that are started and
 * forgotten; they take their texts by value because they outlive the caller's arguments.
 */
#include "engine/services/AdNetwork.h"

#include <set>

#include "engine/loop/Task.h"
#include "engine/loop/Waits.h"
#include "engine/program/Application.h"
#include "engine/scene/SceneObject.h"
#include "engine/services/ServiceLog.h"
#include "engine/ui/Button.h"
#include "engine/ui/Canvas.h"
#include "engine/ui/Text.h"
#include "engine/ui/UiTransform.h"
#include "engine/ui/Windows.h"

namespace engine {
namespace {

/// Ads on the desktop: a card over the whole screen with a countdown, after which it can be closed.
class DesktopAds final : public AdNetwork {
public:
    void SetKey(const std::string&) override {}
    void SetVerboseLogging(bool) override {}
    void SetPartnerOptions(const std::vector<std::string>&, int, int) override {}
    void ShowDebugger() override {}
    void Start() override { StartLater().Forget(); }
    bool IsStarted() const override { return _isStarted; }

    void Load(AdFormat format, const std::string& unit) override {
        // Only a finished load counts as ready, so a second call during the wait starts a second
        // task.
        if (!IsReady(format, unit)) LoadLater(format, unit).Forget();
    }
    // The format is part of the key: a unit loaded as an interstitial isn't ready as a rewarded
    // ad.
    bool IsReady(AdFormat format, const std::string& unit) const override { return _ready.contains({format, unit}); }
    void Show(AdFormat format, const std::string& unit, const std::optional<std::string>& placement) override {
        ShowLater(format, unit, placement.value_or("")).Forget();
    }

private:
    static constexpr float LoadTime = 1;                              // s
    static constexpr int InterstitialLength = 3, RewardedLength = 6;  // s, until it can be closed
    static constexpr int AboveAll = 30000;                            // drawing order

    static AdInfo InfoOf(AdFormat format, std::string unit, std::string placement) {
        // Revenue keeps its default, so RevenuePaid reports 0 dollars here.
        AdInfo info;
        info.Unit = std::move(unit);
        info.Format = format == AdFormat::Rewarded ? "REWARDED" : "INTER";
        info.Network = "Desktop";
        info.Placement = std::move(placement);
        return info;
    }

    Task<> StartLater() {
        co_await RealSeconds{0.3f};
        // Set before the event, so that listeners already find IsStarted true.
        _isStarted = true;
        OnStarted()(true);
    }

    Task<> LoadLater(AdFormat format, std::string unit) {
        co_await RealSeconds{LoadTime};
        // Asked after the wait: what counts is the network at the end of loading, not at the call.
        if (!Application::HasNetwork()) {
            // When two loads of one unit overlap, only the first to finish inserts it, and Loaded
            // is sent once.
            Of(format).LoadFailed(unit, AdError{.Code = "NoNetwork", .Message = "There is no network"});
        } else if (_ready.insert({format, unit}).second) {
            Of(format).Loaded(unit, InfoOf(format, unit, ""));
        }
    }

    Task<> ShowLater(AdFormat format, std::string unit, std::string placement) {
        AdInfo info = InfoOf(format, unit, placement);
        co_await RealSeconds{0.1f};
        // Erasing is both the check and the use: a second Show without another Load ends in
        // DisplayFailed.
        if (_ready.erase({format, unit}) == 0) {
            Of(format).DisplayFailed(unit, AdError{.Code = "NotReady", .Message = "No ad is loaded"}, info);
            co_return;
        }
        ServiceLog::Write("ads", "shown", JsonObject().Add("unit", unit).Add("placement", placement));
        Ref<SceneObject> canvas = SceneObject::CreateCanvas("Advertisement");
        canvas->KeepAcrossScenes();
        canvas->Get<Canvas>()->Order = AboveAll;
        Windows::Make("Advertisement", &canvas->GetTransform());
        Ref<Button> close = canvas->GetInChildren<Button>(true);
        Ref<Text> countdown = canvas->GetTransform().Find("Advertisement/countdown")->Object().Get<Text>();
        close->Object().SetActive(false);
        Of(format).Displayed(unit, info);
        Of(format).RevenuePaid(unit, info);

        // Counts 6 to 1 for a rewarded ad and 3 to 1 for an interstitial, one real second for each
        // number.
        for (int left = format == AdFormat::Rewarded ? RewardedLength : InterstitialLength; left > 0; --left) {
            countdown->SetNumber("", left);
            co_await RealSeconds{1};
        }
        countdown->Object().SetActive(false);
        // The reward is due once the countdown has run out, before the ad can be closed, so it
        // doesn't depend on the button.
        if (format == AdFormat::Rewarded) Of(format).RewardReceived(unit, "Reward", 1, info);
        close->Object().SetActive(true);
        // The flag is still true from the last ad that was closed; without this, the wait below
        // would end at once.
        _isClosed = false;
        close->OnClick().Add({this, &DesktopAds::Close});
        co_await Until{[this] { return _isClosed; }};
        canvas->Destroy();
        Of(format).Hidden(unit, info);
    }

    void Close() { _isClosed = true; }

    bool _isStarted = false, _isClosed = false;
    std::set<std::pair<AdFormat, std::string>> _ready;
};

}  // namespace

Owned<AdNetwork> AdNetwork::MakeEveryday() { return MakeOwned<DesktopAds>(); }

}  // namespace engine
