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
    using Offer = OrderedMap<std::string, const MissionDatabaseEntry*>;  // by the text that stands for each

    virtual ~IMissionsAcceptor() = default;
    virtual void SetPointProvider(IMissionPointProvider* pointProvider) = 0;  // where they find their launch points
    /// Which one the player accepts; nothing for an empty offer. All of them are gone then.
    virtual Task<std::optional<std::string>> WaitForAcceptanceAsync(Offer configs, CancellationToken token) = 0;
    virtual Task<> ClearAll(CancellationToken token) = 0;
};
class IMissionsAcceptorFactory {
public:
    virtual ~IMissionsAcceptorFactory() = default;
    virtual std::shared_ptr<IMissionsAcceptor> Create() = 0;
};

}  // namespace game
