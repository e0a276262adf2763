/*
 * Test doubles for the engine's outside services. A test installs one with UseScripted, sets its
 * public fields to decide what the engine is told, runs the code in question and then reads the
 * recorded calls. Most methods only write down their arguments, and no answer changes as a result
 * of a call: Start does not set HasStarted, and Load does not fill Ready. Services that answer
 * later return tasks whose sources the test completes.
 */
#pragma once
#include <algorithm>
#include <set>
#include <string>

#include "engine/services/AdNetwork.h"
#include "engine/services/Attribution.h"
#include "engine/services/CrashReports.h"
#include "engine/services/Haptics.h"
#include "engine/services/ProductAnalytics.h"
#include "engine/services/RemoteData.h"
#include "engine/services/StoreReview.h"

// Outside services that do nothing by themselves: a test decides what they answer, and when, and reads the calls they
// received.
//   auto& ads = UseScripted<ScriptedAds>();
//   ads.Ready.insert("unit");
//   …
//   ads.Of(AdFormat::Rewarded).Hidden("unit", {});

namespace engine {

/// Replaces the real service with a scripted one, until the end of the test or the next replacement.
template <class T> T& UseScripted() {
    auto made = MakeOwned<T>();
    // Taken before the move, because made is empty afterwards. The service owns the object from
    // then on, so the reference must not be used after the next replacement.
    T& scripted = *made;
    T::Use(std::move(made));
    return scripted;
}

/// One line for each call: "Load Rewarded unit".
struct ServiceCalls {
    std::vector<std::string> Calls;
    // Compares whole lines: "Load Rewarded unit" does not count a call for "unit2".
    int CountOf(const std::string& call) const {
        return static_cast<int>(std::count(Calls.begin(), Calls.end(), call));
    }
};

struct ScriptedAds : AdNetwork, ServiceCalls {
    bool HasStarted = false;  // set it, then call OnStarted()(true)
    std::set<std::string> Ready;

    void SetKey(const std::string& key) override { Calls.push_back("SetKey " + key); }
    void SetVerboseLogging(bool on) override { Calls.push_back(on ? "SetVerboseLogging on" : "SetVerboseLogging off"); }
    // Options are written in order with a space after each: {"a", "b"}, 1 and 2 give
    // "SetPartnerOptions a b 1 2", and without options it is "SetPartnerOptions 1 2".
    void SetPartnerOptions(const std::vector<std::string>& options, int country, int state) override {
        std::string all;
        for (const std::string& option : options) all += option + " ";
        Calls.push_back("SetPartnerOptions " + all + std::to_string(country) + " " + std::to_string(state));
    }
    void Start() override { Calls.push_back("Start"); }
    bool IsStarted() const override { return HasStarted; }
    void ShowDebugger() override { Calls.push_back("ShowDebugger"); }
    void Load(AdFormat format, const std::string& unit) override {
        Calls.push_back("Load " + NameOf(format) + " " + unit);
    }
    // The format is ignored, so a unit put into Ready counts as ready for both kinds.
    bool IsReady(AdFormat, const std::string& unit) const override { return Ready.contains(unit); }
    // Without a placement the line ends after the unit, as in "Show Rewarded unit"; with one it is
    // "Show Rewarded unit Shop".
    void Show(AdFormat format, const std::string& unit, const std::optional<std::string>& placement) override {
        Calls.push_back("Show " + NameOf(format) + " " + unit + (placement ? " " + *placement : ""));
    }
    static std::string NameOf(AdFormat format) { return format == AdFormat::Rewarded ? "Rewarded" : "Interstitial"; }
};

struct ScriptedAttribution : Attribution, ServiceCalls {
    // Holds what the latest Start was given, since the line in Calls does not tell the options.
    AttributionOptions Options;
    std::string KnownId;
    std::vector<AdRevenue> Revenues;

    void Start(const AttributionOptions& options) override {
        Options = options;
        Calls.push_back("Start");
    }
    // Parameters follow in the order in which they are iterated, so a call with level 3 is noted
    // as "Send token level=3".
    void Send(const std::string& eventToken, const Parameters& parameters) override {
        std::string call = "Send " + eventToken;
        for (const auto& [name, value] : parameters) call += " " + name + "=" + value;
        Calls.push_back(call);
    }
    // Kept whole in Revenues and not noted in Calls, so CountOf does not see it.
    void Send(const AdRevenue& revenue) override { Revenues.push_back(revenue); }
    void AddSessionParameter(const std::string& name, const std::string& value) override {
        Calls.push_back("AddSessionParameter " + name + "=" + value);
    }
    std::string Id() const override { return KnownId; }
};

struct ScriptedAnalytics : ProductAnalytics {
    // Keeps name and parameters apart instead of joining them into a line, so a test can compare
    // single values.
    std::vector<std::pair<std::string, Parameters>> Sent;
    std::vector<std::pair<std::string, std::string>> UserProperties;
    void Send(const std::string& event, const Parameters& parameters) override { Sent.emplace_back(event, parameters); }
    void SetUserProperty(const std::string& name, const std::string& value) override {
        UserProperties.emplace_back(name, value);
    }
};

struct ScriptedRemoteData : RemoteData {
    // Each call waits for the source of its kind, which a test completes; set a new one for the next call.
    TaskSource<RemoteDependencies> Dependencies;
    TaskSource<> Fetched, Activated;
    // Returned as it stands; Fetch does not update it, so a test that needs a recent fetch sets it
    // by hand.
    FetchInfo Info;
    // What Values returns. Completing Activated does not change it, so set the new values before
    // completing that task.
    std::vector<std::pair<std::string, std::string>> Active;
    std::vector<TimeSpan> CacheAges;  // of each fetch

    Task<RemoteDependencies> CheckDependencies() override { return Dependencies.GetTask(); }
    Task<> Fetch(TimeSpan cacheAge) override {
        CacheAges.push_back(cacheAge);
        return Fetched.GetTask();
    }
    FetchInfo LastFetch() const override { return Info; }
    Task<> Activate() override { return Activated.GetTask(); }
    std::vector<std::pair<std::string, std::string>> Values() const override { return Active; }
};

struct ScriptedReview : StoreReview {
    // Request stays pending until the test completes this source.
    TaskSource<> Requested;
    int Launches = 0;
    Task<> Request() override { return Requested.GetTask(); }
    void Launch() override { ++Launches; }
};

struct ScriptedHaptics : Haptics, ServiceCalls {
    // The answer of Initialise; false plays a device without haptics. The other calls are noted
    // either way.
    bool IsThere = true;

    // The comma notes the call first and then returns IsThere.
    bool Initialise() override { return Note("Initialise"), IsThere; }
    void Release() override { Note("Release"); }
    void Play(std::string_view preset) override { Note("Play", preset); }
    void SetFallback(std::string_view preset) override { Note("SetFallback", preset); }
    void PlayClip(std::string_view name) override { Note("PlayClip", name); }
    // Only the amplitude is noted, with six decimals: 0.5 gives "PlayEmphasis 0.500000". The other
    // number is dropped.
    void PlayEmphasis(float amplitude, float) override { Note("PlayEmphasis", amplitude); }
    void PlayConstant(float amplitude, float, float) override { Note("PlayConstant", amplitude); }
    void SetClipLevel(float level) override { Note("SetClipLevel", level); }
    void SetClipFrequencyShift(float shift) override { Note("SetClipFrequencyShift", shift); }
    // Does not go through Note, which would turn the whole number into a float and write 20 as
    // "20.000000".
    void Vibrate(int milliseconds) override { Calls.push_back("Vibrate " + std::to_string(milliseconds)); }
    void Vibrate(std::span<const int> pattern, int) override {
        Calls.push_back("Vibrate pattern of " + std::to_string(pattern.size()));
    }
    void Cancel() override { Note("Cancel"); }

private:
    // An empty second part adds no space, so Cancel is noted as "Cancel" and Play with an empty
    // preset as "Play".
    void Note(std::string call, std::string_view what = {}) {
        Calls.push_back(what.empty() ? std::move(call) : call + " " + std::string(what));
    }
    // The inner brackets make a std::string first; without them two plain character pointers would
    // be added, which does not compile.
    void Note(const char* call, float amount) { Calls.push_back(call + (" " + std::to_string(amount))); }
};

}  // namespace engine
