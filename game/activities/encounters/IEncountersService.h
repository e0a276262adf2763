#pragma once
#include <optional>
#include <string>

#include "engine/base/Event.h"
#include "engine/loop/Task.h"
#include "game/metagame/progress/MissionResponse.h"

namespace game {
using namespace engine;

/// Why somebody else ends an encounter.
enum class EncounterFailReason { CampaignMissionConflict, HeroDeath, Restart, MissionChainFail };

/// Small missions that turn up on the way, one at a time.
class IEncountersService {
public:
    virtual ~IEncountersService() = default;
    virtual Event<>& OnEncounterCompleted() = 0;
    virtual std::optional<std::string> CurrentEncounterId() const = 0;
    virtual Task<> StartSpawnProcess() = 0;
    virtual Task<> StopSpawnProcess() = 0;  // the current one goes too
    /// None turns up as long as anybody blocks them, whatever others start.
    virtual void BlockSpawn(const std::string& blocker) = 0;
    virtual void UnblockSpawn(const std::string& blocker) = 0;
    virtual void FailCurrentMission(EncounterFailReason reason) = 0;
    virtual Task<> DestroyCurrentMission(MissionClearReason clearReason) = 0;
};

}  // namespace game
