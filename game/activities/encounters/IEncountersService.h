#pragma once
#include <optional>
#include <string>

#include "engine/base/Event.h"
#include "engine/loop/Task.h"
#include "game/metagame/progress/MissionResponse.h"

namespace game {
using namespace engine;

/// Why an encounter was ended from outside.
enum class EncounterFailReason { CampaignMissionConflict, HeroDeath, Restart, MissionChainFail };

/// Small missions that appear in the streets, one at a time.
class IEncountersService {
public:
    virtual ~IEncountersService() = default;
    virtual Event<>& OnEncounterCompleted() = 0;
    virtual std::optional<std::string> CurrentEncounterId() const = 0;
    virtual Task<> StartSpawnProcess() = 0;
    virtual Task<> StopSpawnProcess() = 0;  // ends the current one too
    /// None appear while anybody is blocking them, whatever other code starts.
    virtual void BlockSpawn(const std::string& blocker) = 0;
    virtual void UnblockSpawn(const std::string& blocker) = 0;
    virtual void FailCurrentMission(EncounterFailReason reason) = 0;
    virtual Task<> DestroyCurrentMission(MissionClearReason clearReason) = 0;
};

}  // namespace game
