#pragma once
#include <any>
#include <vector>

#include "engine/base/Event.h"
#include "engine/loop/Cancellation.h"
#include "engine/loop/Task.h"
#include "game/activities/missions/IMission.h"

namespace game {
using namespace engine;

enum class MissionStageProgressResponse {
    Success,
    Failed,            // the player may get a chance to continue
    FailedCompletely,  // he can't continue
    InProgress,
    Interrupted,  // it was cancelled
};
DESCRIBE_ENUM(MissionStageProgressResponse, Success, Failed, FailedCompletely, InProgress, Interrupted)
enum class ContinueMissionStageResponse { Success, Fail };  // Success: the stage is played again
DESCRIBE_ENUM(ContinueMissionStageResponse, Success, Fail)

/// Additional data for analytics; empty: none.
using StageExtraInfo = EventData;

/// One stage of a mission.
class IMissionStage {
public:
    virtual ~IMissionStage() = default;
    virtual Event<const SubStageAnalyticData&>& OnSubStageComplete() = 0;
    virtual Event<const std::any&>& OnSubStageMetaDataEvent() = 0;
    virtual StageExtraInfo ExtraFailInfo() const = 0;
    virtual StageExtraInfo ExtraCompleteInfo() const = 0;
    virtual Task<> PrepareAsync(CancellationToken cancellationToken) = 0;
    virtual Task<MissionStageProgressResponse> PlayAsync(CancellationToken cancellationToken) = 0;
    virtual Task<ContinueMissionStageResponse> WaitForContinueAsync(CancellationToken cancellationToken) = 0;
    virtual Task<> DestroyAsync(MissionClearReason clearReason, CancellationToken cancellationToken) = 0;
    virtual std::vector<FailMissionStageReason> GetFailReasons() const = 0;
};

}  // namespace game
