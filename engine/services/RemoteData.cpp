/*
 * Acts out the delays and fetch states of remote data without offering any values. Fetch ends
 * normally even without a network. The outcome is therefore read from LastFetch.
 */
#include "engine/services/RemoteData.h"

#include "engine/loop/Waits.h"
#include "engine/program/Application.h"

namespace engine {
namespace {

/// Everything works, and no values have been changed.
class DesktopRemoteData final : public RemoteData {
public:
    Task<RemoteDependencies> CheckDependencies() override {
        co_await RealSeconds{0.1f};
        co_return RemoteDependencies::Available;
    }
    Task<> Fetch(TimeSpan) override {
        _lastFetch.Status = RemoteFetchStatus::Pending;
        co_await RealSeconds{0.2f};
        bool isWell = Application::HasNetwork();
        _lastFetch.Status = isWell ? RemoteFetchStatus::Success : RemoteFetchStatus::Failure;
        // Set after a success too, so it means something only while Status is Failure.
        _lastFetch.Failure = RemoteFetchFailure::Error;
        // A failed fetch leaves the time of the last good one.
        if (isWell) _lastFetch.Time = DateTime::UtcNow();
    }
    FetchInfo LastFetch() const override { return _lastFetch; }
    Task<> Activate() override { co_await NextUpdate{}; }
    std::vector<std::pair<std::string, std::string>> Values() const override { return {}; }

private:
    FetchInfo _lastFetch;
};

}  // namespace

Owned<RemoteData> RemoteData::MakeEveryday() { return MakeOwned<DesktopRemoteData>(); }

}  // namespace engine
