#pragma once
#include <string>
#include <utility>
#include <vector>

#include "engine/base/DateTime.h"
#include "engine/base/Type.h"
#include "engine/loop/Task.h"
#include "engine/services/OutsideService.h"

namespace engine {

enum class RemoteDependencies { Available, Disabled, Invalid, Missing, NoPermission, NeedsUpdate, Updating, Other };
DESCRIBE_ENUM(RemoteDependencies, Available, Disabled, Invalid, Missing, NoPermission, NeedsUpdate, Updating, Other)
enum class RemoteFetchStatus { Success, Failure, Pending };
DESCRIBE_ENUM(RemoteFetchStatus, Success, Failure, Pending)
enum class RemoteFetchFailure { Invalid, Throttled, Error };
DESCRIBE_ENUM(RemoteFetchFailure, Invalid, Throttled, Error)

/// Values by key that can be changed for all players without a new version of the game.
class RemoteData : public OutsideService<RemoteData> {
public:
    struct FetchInfo {
        RemoteFetchStatus Status = RemoteFetchStatus::Pending;
        RemoteFetchFailure Failure = RemoteFetchFailure::Invalid;
        DateTime Time;          // of the last successful fetch
        DateTime ThrottledEnd;  // no further fetch is allowed before this
    };
    /// Checks that its requirements are met on this device, and fixes them if possible.
    virtual Task<RemoteDependencies> CheckDependencies() = 0;
    /// Values younger than this aren't fetched again.
    virtual Task<> Fetch(TimeSpan cacheAge) = 0;
    virtual FetchInfo LastFetch() const = 0;
    virtual Task<> Activate() = 0;  // fetched values apply from now on, including later runs
    virtual std::vector<std::pair<std::string, std::string>> Values() const = 0;  // the active ones

    static Owned<RemoteData> MakeEveryday();
};

}  // namespace engine
