#pragma once
#include <optional>
#include <string>
#include <string_view>

#include "engine/base/DateTime.h"
#include "engine/loop/Task.h"

namespace game {
using namespace engine;

struct DataLoadResult {
    bool IsSuccess = false;
    std::optional<std::string> FailureReason;
    TimeSpan Duration;
};

/// Values from a remote server, by key.
class IRemoteDataService {
public:
    virtual ~IRemoteDataService() = default;
    virtual bool IsInitialized() const = 0;
    virtual bool IsLoadingFinished() const = 0;
    virtual std::optional<std::string> GetData(std::string_view key) const = 0;
    /// Values younger than this aren't fetched again.
    virtual Task<DataLoadResult> LoadData(TimeSpan cacheExpiration) = 0;
};

}  // namespace game
