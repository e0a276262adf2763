/*
 * Starts the attribution service once and sends events through it; one static config pointer
 * serves both as the settings and as the started flag. Ids that come from the service go through
 * UseId to the crash reports.
 */
#include "game/services/statistics/AdjustAnalytics.h"

#include "engine/base/Log.h"
#include "engine/loop/FrameLoop.h"
#include "engine/services/CrashReports.h"
#include "game/services/statistics/AdjustEventsConfig.h"

namespace game {
namespace {

// Kept, not copied: the config must outlive all tracking, since TrackProductEvent reads its token
// on each call.
const AdjustEventsConfig* s_adjustEventsConfig = nullptr;
const ResetHook s_reset{[] { s_adjustEventsConfig = nullptr; }};

void UseId(const std::string& id) {
    // An empty id is skipped, so it can't replace one that is already set.
    if (!id.empty()) AdjustAnalytics::SetBugsnagUserId(id);
}

}  // namespace

bool AdjustAnalytics::IsInitialized() { return s_adjustEventsConfig != nullptr; }

// The config must not be null. Once one is set, a further call changes nothing, even with another
// config.
void AdjustAnalytics::Initialize(const AdjustEventsConfig* adjustEventsConfig) {
    if (IsInitialized()) return;
    s_adjustEventsConfig = adjustEventsConfig;
    AttributionOptions options;
    options.AppToken = adjustEventsConfig->appToken;
    options.SendsInBackground = options.OpensDeferredLinks = true;
    options.ReadsAdServices = options.ReadsAdvertisingIds = options.ReadsSearchAds = true;
    Attribution& attribution = Attribution::Current();
    // Both listeners are added before Start, so that a session result raised during it is not
    // missed.
    attribution.OnSessionStarted().Add([](const std::string& id) {
        Log::Info("Adjust start tracking a session successfully");
        UseId(id);
    });
    attribution.OnSessionFailed().Add([](const std::string& message, const std::string& id) {
        Log::Info("Adjust can't start tracking a session. Message: " + message);
        UseId(id);
    });
    attribution.Start(options);
    // The id may be known already, before a session result arrives.
    UseId(attribution.Id());
}

void AdjustAnalytics::TrackProductEvent(const Attribution::Parameters& args) {
    if (IsInitialized()) TrackEvent(s_adjustEventsConfig->productEventToken, args);
}
void AdjustAnalytics::TrackEvent(const std::string& eventToken, const Attribution::Parameters& args) {
    if (IsInitialized()) Attribution::Current().Send(eventToken, args);
}
void AdjustAnalytics::SetBugsnagUserId(const std::string& userId) {
    Log::Info("Setting id " + userId + " to Bugsnag user");
    CrashReports::Current().SetUser({userId, "", ""});
    Log::Info("Bugsnag user id now is " + CrashReports::Current().GetUser().Id);
}

}  // namespace game
