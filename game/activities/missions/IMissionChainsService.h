#pragma once
#include <optional>
#include <string>

#include "engine/base/Event.h"
#include "engine/loop/Cancellation.h"
#include "engine/loop/Task.h"
#include "game/metagame/progress/MissionResponse.h"

namespace game {
using namespace engine;

struct MissionChainDatabaseEntry;
struct MissionDatabaseEntry;

/// The story: what comes next, and its run.
class IMissionChainsService {
public:
    virtual ~IMissionChainsService() = default;
    virtual Event<const std::string&>& OnMissionCompleted() = 0;                 // its id
    virtual const std::optional<std::string>& LastCompletedMission() const = 0;  // in this run of the program
    virtual bool IsAtItsPeak() const = 0;  // a chain's last mission comes next, runs, or was won last
    virtual bool HasAcceptedMission() const = 0;
    virtual bool IsAtLeisure() const = 0;  // the accepted one lets him roam for now
    virtual bool HasReadyToAcceptMissions() const = 0;
    virtual Task<> WaitForAcceptMissionAsync(CancellationToken cancellationToken) = 0;
    virtual Task<> PrepareAsync(CancellationToken cancellationToken) = 0;
    virtual Task<MissionResponse> StartAsync(CancellationToken cancellationToken) = 0;
    virtual Task<> ClearAndDestroyAsync(bool forceClearEntities, MissionClearReason clearReason,
                                        CancellationToken cancellationToken) = 0;
    /// The next playable mission of a chain; nullptr: none.
    virtual const MissionDatabaseEntry* TryGetMissionForChain(const MissionChainDatabaseEntry& chain) const = 0;
};

}  // namespace game
