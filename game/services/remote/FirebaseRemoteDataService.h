#pragma once
#include "engine/base/OrderedMap.h"
#include "engine/container/Implements.h"
#include "game/metagame/storage/IRemoteDataService.h"

namespace game {

class IFirebaseAppService;

/// Waits only a few seconds for fresh values; later ones are used as soon as they arrive.
class FirebaseRemoteDataService final : public Implements<IRemoteDataService> {
public:
    explicit FirebaseRemoteDataService(IFirebaseAppService* firebaseAppService);

    bool IsInitialized() const override;
    bool IsLoadingFinished() const override { return _isLoadingFinished; }
    std::optional<std::string> GetData(std::string_view key) const override;
    Task<DataLoadResult> LoadData(TimeSpan cacheExpiration) override;

private:
    Task<bool> Fetch(TimeSpan cacheExpiration);
    Task<> CompleteWhenFetched(Task<> fetch);
    Task<> Complete();
    void Refill(bool isLogged);

    IFirebaseAppService& _firebaseAppService;
    OrderedMap<std::string, std::string> _remoteData;
    bool _isLoadingFinished = false;
};

/// Remote data for a game without a server: there are none.
class MockRemoteDataService final : public Implements<IRemoteDataService> {
public:
    bool IsInitialized() const override { return true; }
    bool IsLoadingFinished() const override { return true; }
    std::optional<std::string> GetData(std::string_view) const override { return ""; }
    Task<DataLoadResult> LoadData(TimeSpan cacheExpiration) override;
};

}  // namespace game
