#pragma once
#include <memory>

#include "engine/loop/Cancellation.h"
#include "engine/loop/Task.h"
#include "game/metagame/core/GameplayActivityType.h"
#include "game/metagame/progress/MissionResponse.h"

namespace game {
using namespace engine;

class IMissionEntityProvider;
class IMissionPointProvider;
class IMissionStage;
struct AbstractMissionStageConfig;

class IMissionStageFactory {
public:
    virtual ~IMissionStageFactory() = default;
    /// Returns a stage that isn't prepared yet.
    virtual Task<std::shared_ptr<IMissionStage>> CreateAsync(GameplayActivityType activityType,
                                                             const AbstractMissionStageConfig* config,
                                                             IMissionEntityProvider* entityProvider,
                                                             IMissionPointProvider* pointsProvider,
                                                             CancellationToken cancellationToken) = 0;
    virtual Task<> DestroyAsync(std::shared_ptr<IMissionStage> stage, MissionClearReason clearReason,
                                CancellationToken cancellationToken) = 0;
};

}  // namespace game
