#pragma once
#include <memory>

#include "engine/base/Event.h"
#include "engine/loop/Task.h"
#include "game/common/Ids.h"
#include "game/metagame/core/OutpostStatus.h"
#include "game/metagame/progress/MissionResponse.h"

namespace game {
using namespace engine;

class IOutpostArea;
class IOutpostExpandedConfiguration;
class IPointOfInterest;

/// One outpost that the player has discovered.
class IOutpostInstance {
public:
    virtual ~IOutpostInstance() = default;
    virtual Event<IOutpostInstance*>& OnAttackReflected() = 0;  // the player has cleared it
    virtual bool ReadyToCollectReward() const = 0;
    virtual IPointOfInterest* PointOfInterest() = 0;
    virtual const OutpostId& Id() const = 0;
    virtual OutpostStatus Status() const = 0;
    virtual void SetStatus(OutpostStatus status) = 0;  // saved by the service
    virtual bool AvailableToAttack() const = 0;        // enemies may retake it
    virtual void SetVisibility(bool isVisible) = 0;
    virtual void Tick(float deltaTime) = 0;
    virtual void StopMission(FailMissionStageReason reason) = 0;
    virtual Task<> StopAndClearAsync(FailMissionStageReason reason) = 0;
    virtual void RestartMission() = 0;
    virtual void CollectRewards() = 0;
    virtual Task<> StopAndDestroy() = 0;
};
class IOutpostInstanceFactory {
public:
    virtual ~IOutpostInstanceFactory() = default;
    virtual Task<std::shared_ptr<IOutpostInstance>> SpawnAsync(OutpostId id,
                                                               const IOutpostExpandedConfiguration* configuration,
                                                               IOutpostArea* area) = 0;  // nullptr without an area
    virtual Task<> DespawnAsync(std::shared_ptr<IOutpostInstance> instance) = 0;
};

}  // namespace game
