/*
 * Starts Firebase by checking its dependencies, and the stored outcome is what IsInitialized
 * answers from. If they are available, the time of the first launch is sent as a user property.
 * Errors end in the log, so whoever awaits the start can go on without Firebase.
 */
#include "game/services/remote/FirebaseAppService.h"

#include "engine/base/Format.h"
#include "engine/base/Log.h"
#include "engine/services/ProductAnalytics.h"
#include "engine/storage/Preferences.h"
#include "game/common/Binding.h"

namespace game {

BINDING(FirebaseAppService) { builder.Bind<IFirebaseAppService, FirebaseAppService>(); }

namespace {

constexpr const char* AppFirstLaunchDateKey = "Firebase_AppFirstLaunchDate";

std::string UnixSeconds(DateTime time) {
    // Counts from the start of 1970, so one minute after it gives "60".
    return std::to_string((time - DateTime::FromDate(1970, 1, 1)).Ticks / TimeSpan::TicksPerSecond);
}

}  // namespace

Task<> FirebaseAppService::Initialize() {
    Log::Info("Firebase App initialization in progress");
    try {
        _dependencyStatus = co_await RemoteData::Current().CheckDependencies();
        if (!IsInitialized()) {
            auto status = NameOf(_dependencyStatus);
            Log::Error(Format("Could not resolve all Firebase dependencies: {0}", status));
            co_return;
        }
        // Done after the status check, so a start without Firebase doesn't store a first launch
        // date either.
        std::string firstOpen = UnixSeconds(GetOrSetAppFirstLaunch());
        ProductAnalytics::Current().SetUserProperty("custom_first_open_time", firstOpen);
        ProductAnalytics::Current().SetUserProperty("custom_first_open_time_2", firstOpen);
    } catch (const std::exception& error) {
        Log::Error(std::string("An error has occurred while initialize Firebase App service. Error message: ") +
                   error.what());
    }
}

DateTime FirebaseAppService::GetOrSetAppFirstLaunch() {
    DateTime known = Preferences::GetDate(AppFirstLaunchDateKey);
    // An empty date means that none was saved yet. Once saved, it is returned at every later
    // start, so the property keeps its value.
    if (known != DateTime{}) return known;
    DateTime now = DateTime::UtcNow();
    Preferences::SetDate(AppFirstLaunchDateKey, now);
    return now;
}

}  // namespace game
