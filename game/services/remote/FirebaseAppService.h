#pragma once
#include "engine/container/Implements.h"
#include "engine/loop/Task.h"
#include "engine/services/RemoteData.h"

namespace game {
using namespace engine;

/// The external service for event statistics and remote values, as a whole.
class IFirebaseAppService {
public:
    virtual ~IFirebaseAppService() = default;
    virtual bool IsInitialized() const = 0;
    virtual Task<> Initialize() = 0;  // never fails
};

class FirebaseAppService final : public Implements<IFirebaseAppService> {
public:
    bool IsInitialized() const override { return _dependencyStatus == RemoteDependencies::Available; }
    Task<> Initialize() override;

private:
    static DateTime GetOrSetAppFirstLaunch();
    RemoteDependencies _dependencyStatus = RemoteDependencies::Other;
};

}  // namespace game
