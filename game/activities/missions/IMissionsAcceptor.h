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

/// Offers several missions at the same time.
class IMissionsAcceptor {
public:
    using Offer = OrderedMap<std::string, const MissionDatabaseEntry*>;  // by the key of each

    virtual ~IMissionsAcceptor() = default;
    virtual void SetPointProvider(IMissionPointProvider* pointProvider) = 0;  // for finding their launch points
    /// Returns the accepted one, or nothing for an empty offer. Afterwards, all of them are withdrawn.
    virtual Task<std::optional<std::string>> WaitForAcceptanceAsync(Offer configs, CancellationToken token) = 0;
    virtual Task<> ClearAll(CancellationToken token) = 0;
};
class IMissionsAcceptorFactory {
public:
    virtual ~IMissionsAcceptorFactory() = default;
    virtual std::shared_ptr<IMissionsAcceptor> Create() = 0;
};

}  // namespace game
