#pragma once
#include <any>
#include <memory>
#include <optional>
#include <string>

#include "engine/base/Event.h"
#include "engine/loop/Cancellation.h"
#include "engine/loop/Task.h"
#include "game/common/statistics/EventData.h"
#include "game/metagame/core/GameplayActivityType.h"
#include "game/metagame/progress/MissionResponse.h"

namespace game {
using namespace engine;

struct MissionConfig;

/// Data for analytics when a step of a stage is complete.
struct SubStageAnalyticData {
    int SubStageIndex = 0;
    std::string SubStageName;
    std::optional<EventData> ExtraData;
};
/// A metadata event of a stage: an enemy has noticed the player for the first time.
struct EnemyHasAggroToPlayer {};

class IMissionEvents {
public:
    virtual ~IMissionEvents() = default;
    virtual Event<>& OnStageStart() = 0;
    virtual Event<>& OnStageComplete() = 0;
    virtual Event<const SubStageAnalyticData&>& OnSubStageComplete() = 0;
    virtual Event<const std::any&>& OnStageMetaDataEvent() = 0;  // EnemyHasAggroToPlayer
};
class IMissionStateInfo {
public:
    virtual ~IMissionStateInfo() = default;
    virtual const std::string& Id() const = 0;
};
/// One run of a mission.
class IMission : public IMissionEvents {
public:
    virtual const IMissionStateInfo& StateInfo() const = 0;
    virtual Task<> PrepareAsync(int startStageIndex, CancellationToken token) = 0;
    virtual Task<MissionResponse> StartAsync(CancellationToken token) = 0;
    virtual Task<> ClearAndDestroyAsync(bool forceClearEntities, MissionClearReason clearReason,
                                        CancellationToken token) = 0;
    virtual std::optional<EventData> GetExtraFailInfo(int stageIndex) const = 0;
    virtual std::optional<EventData> GetExtraCompleteInfo(int stageIndex) const = 0;
};
class IMissionFactory {
public:
    virtual ~IMissionFactory() = default;
    /// The mission starts after the stages already completed.
    virtual Task<std::shared_ptr<IMission>> CreateAndPrepareAsync(GameplayActivityType activityType,
                                                                  const MissionConfig& config, int stagesComplete,
                                                                  CancellationToken token) = 0;
};

}  // namespace game
