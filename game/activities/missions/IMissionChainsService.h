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

/// The story: chooses the next missions and runs the accepted one.
class IMissionChainsService {
public:
    virtual ~IMissionChainsService() = default;
    virtual Event<const std::string&>& OnMissionCompleted() = 0;                 // its id
    virtual const std::optional<std::string>& LastCompletedMission() const = 0;  // in this session
    virtual bool IsAtItsPeak() const = 0;  // a chain's last mission is next, running, or was the last one won
    virtual bool HasAcceptedMission() const = 0;
    virtual bool IsAtLeisure() const = 0;  // the accepted mission currently lets him roam
    virtual bool CanGiveUp() const = 0;    // an odd job, but not the story
    virtual void GiveUp() = 0;             // once the accepted mission is cleared; does nothing if he can't
    virtual bool HasReadyToAcceptMissions() const = 0;
    virtual Task<> WaitForAcceptMissionAsync(CancellationToken cancellationToken) = 0;
    virtual Task<> PrepareAsync(CancellationToken cancellationToken) = 0;
    virtual Task<MissionResponse> StartAsync(CancellationToken cancellationToken) = 0;
    virtual Task<> ClearAndDestroyAsync(bool forceClearEntities, MissionClearReason clearReason,
                                        CancellationToken cancellationToken) = 0;
    /// The next playable mission of a chain, or nullptr if there is none.
    virtual const MissionDatabaseEntry* TryGetMissionForChain(const MissionChainDatabaseEntry& chain) const = 0;
};

}  // namespace game
