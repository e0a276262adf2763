/*
 * Loads remote values from Firebase into a local map, from which GetData answers. LoadData first
 * fills the map with the values already there, then gives the fetch a limited time. A fetch that
 * is in time is activated and copied before LoadData returns; a late one goes on in the background
 * and replaces the map when it ends. So values may change after loading has been reported as
 * finished.
 */
#include "game/services/remote/FirebaseRemoteDataService.h"

#include "engine/base/Format.h"
#include "engine/base/Log.h"
#include "engine/services/RemoteData.h"
#include "game/common/AssertUtils.h"
#include "game/common/TaskExtensions.h"
#include "game/services/remote/FirebaseAppService.h"

namespace game {
namespace {

// Divided by 1000.0 for the timeout, which gives 5 seconds; the log shows the milliseconds.
constexpr int RemoteConfigFetchTimeoutInMilliseconds = 5000;

void LogLoadingError(const std::string& text) { Log::Error("FirebaseRemoteDataService loading data ERROR: " + text); }

}  // namespace

FirebaseRemoteDataService::FirebaseRemoteDataService(IFirebaseAppService* firebaseAppService)
    : _firebaseAppService(AssertUtils::NotNull(firebaseAppService, "firebaseAppService")) {}

bool FirebaseRemoteDataService::IsInitialized() const { return _firebaseAppService.IsInitialized(); }

std::optional<std::string> FirebaseRemoteDataService::GetData(std::string_view key) const {
    const std::string* value = _remoteData.Find(std::string(key));
    // Returns a copy, as Refill may clear the map at any later time. An unknown key gives no
    // value, which differs from an empty text.
    return value == nullptr ? std::nullopt : std::optional(*value);
}

Task<DataLoadResult> FirebaseRemoteDataService::LoadData(TimeSpan cacheExpiration) {
    if (!IsInitialized()) {
        // Set here too, since without Firebase there is nothing left to wait for.
        _isLoadingFinished = true;
        Log::Info("Can't load remote data, service not initialized");
        co_return DataLoadResult{false, "ServiceNotInitialized", {}};
    }
    Refill(false);  // values of an earlier run, in case the fetch takes too long
    DateTime start = DateTime::UtcNow();
    bool isInTime = co_await Fetch(cacheExpiration);
    // Begins as a timeout and is corrected below only if the fetch was in time. The duration
    // includes the activation, which Fetch awaits as well.
    DataLoadResult result{false, "RequestTimeout", DateTime::UtcNow() - start};
    _isLoadingFinished = true;
    if (isInTime) {
        RemoteData::FetchInfo info = RemoteData::Current().LastFetch();
        result.IsSuccess = info.Status == RemoteFetchStatus::Success;
        result.FailureReason.reset();
        // A failed fetch gives "Request" and the name of its failure; another status without
        // success gives just its own name. Success leaves the reason empty.
        if (info.Status == RemoteFetchStatus::Failure) {
            result.FailureReason = "Request" + NameOf(info.Failure);
        } else if (!result.IsSuccess) {
            result.FailureReason = NameOf(info.Status);
        }
    }
    co_return result;
}

Task<bool> FirebaseRemoteDataService::Fetch(TimeSpan cacheExpiration) {
    Log::Info("Fetching data from Firebase...");
    // Kept in a variable because it may be awaited twice: here with a limit, and after a timeout
    // in the background. That way no second fetch is started.
    Task<> fetch = RemoteData::Current().Fetch(cacheExpiration);
    try {
        co_await TaskExtensions::TimeoutAfter(fetch,
                                              TimeSpan::FromSeconds(RemoteConfigFetchTimeoutInMilliseconds / 1000.0));
        co_await Complete();
        co_return true;
    } catch (const TimeoutError&) {
        Log::Error(Format("The Firebase remote config fetch operation has timeout out. Current timeout {0} ms",
                          RemoteConfigFetchTimeoutInMilliseconds));
        Log::Warning("Waiting in background while Firebase remote config fetch completed");
        // Not awaited, so LoadData can return at once while the fetch goes on.
        CompleteWhenFetched(fetch).Forget();
    } catch (const std::exception& error) {
        Log::Error(Format("The Firebase remote config fetch operation has failed with error {0}", error.what()));
    }
    co_return false;
}

Task<> FirebaseRemoteDataService::CompleteWhenFetched(Task<> fetch) {
    try {
        if (const bool isCancelled = co_await Quiet(fetch)) LogLoadingError("Fetch canceled.");
    } catch (const std::exception&) {
        LogLoadingError("Fetch encountered an error.");
    }
    // Runs after a cancelled or failed fetch too, since Complete looks up the status itself and
    // fills the map only on success.
    co_await Complete();
}

Task<> FirebaseRemoteDataService::Complete() {
    RemoteData::FetchInfo info = RemoteData::Current().LastFetch();
    switch (info.Status) {
        case RemoteFetchStatus::Success:
            // Must come before Refill: fetched values don't take effect until they are activated,
            // so the map would get the old ones.
            co_await RemoteData::Current().Activate();
            Log::Info(Format("Remote data loaded and ready (last fetch time {0}).", info.Time.ToText()));
            Refill(true);
            break;
        case RemoteFetchStatus::Failure:
            if (info.Failure == RemoteFetchFailure::Throttled) {
                LogLoadingError("Fetch throttled until " + info.ThrottledEnd.ToText());
            } else if (info.Failure == RemoteFetchFailure::Error) {
                LogLoadingError("Fetch failed for unknown reason");
            }
            break;
        case RemoteFetchStatus::Pending:
            LogLoadingError("Latest Fetch call still pending.");
            break;
    }
}

void FirebaseRemoteDataService::Refill(bool isLogged) {
    // Emptied first, so that keys no longer among the values disappear. There is no wait between
    // clearing and filling, so no other routine on this thread gets to see a half-filled map.
    _remoteData.Clear();
    for (const auto& [key, value] : RemoteData::Current().Values()) {
        _remoteData[key] = value;
        if (isLogged) Log::Info("Key: " + key + ", Value: " + value);
    }
}

// Succeeds at once, without a fetch, a failure reason or a duration.
Task<DataLoadResult> MockRemoteDataService::LoadData(TimeSpan /*cacheExpiration*/) {
    co_return DataLoadResult{true, {}, {}};
}

}  // namespace game
