#pragma once
#include <memory>
#include <optional>
#include <string>

#include "engine/base/OrderedMap.h"
#include "engine/loop/Cancellation.h"
#include "engine/loop/Task.h"

namespace game {
using namespace engine;

class IMissionPointProvider;
struct MissionDatabaseEntry;

/// Offers several missions side by side.
class IMissionsAcceptor {
public:
    using Offer = OrderedMap<std::string, const MissionDatabaseEntry*>;  // by each mission's key

    virtual ~IMissionsAcceptor() = default;
    virtual void SetPointProvider(IMissionPointProvider* pointProvider) = 0;  // it finds the missions' launch points
    /// Returns the key of the accepted mission, or nothing if the offer is empty. All offers are removed then.
    virtual Task<std::optional<std::string>> WaitForAcceptanceAsync(Offer configs, CancellationToken token) = 0;
    virtual Task<> ClearAll(CancellationToken token) = 0;
};
class IMissionsAcceptorFactory {
public:
    virtual ~IMissionsAcceptorFactory() = default;
    virtual std::shared_ptr<IMissionsAcceptor> Create() = 0;
};

}  // namespace game
