#pragma once
#include <memory>
#include <vector>

#include "game/activities/missions/stages/AbstractMissionStage.h"
#include "game/activities/missions/stages/parts/CountedGoal.h"
#include "game/world/points/PointsOfInterest.h"

namespace engine {
struct ShapeModel;
}

namespace game {

class ICollectableStatic;
class IStaticCollectableFactory;
class IWorldLootContent;

struct CollectableObjectConfig {
    std::shared_ptr<IWorldLootContent> LootContent;
    MissionPointId SpawnPoint;
    const ShapeModel* Look = nullptr;  // for a resource; nullptr: its usual look

    DESCRIBED(CollectableObjectConfig)
};
struct CollectObjectsOnFootStageConfig : AbstractMissionStageConfig {
    std::string StageName() const override { return "Сбор заспавненных предметов пешком."; }

    LocalizationId GoalCounterLocalizationId;
    std::vector<CollectableObjectConfig> CollectableObjects;
    bool DisableNearestObjectIcon = false;  // for players who just happen to come by

    DESCRIBED(CollectObjectsOnFootStageConfig)
};

/// Pickups at the mission's points. A marker shows the nearest one left.
class CollectObjectsOnFootStage final : public AbstractMissionStage<CollectObjectsOnFootStageConfig> {
public:
    CollectObjectsOnFootStage(const CollectObjectsOnFootStageConfig& config,
                              const BaseMissionStageServicesContainer& services,
                              IStaticCollectableFactory* staticCollectableFactory);

protected:
    bool IsStageComplete() const override { return _goal.IsReached(); }
    Task<> OnPrepareAsync(CancellationToken cancellationToken) override;
    void OnEnter() override;
    void OnExit(MissionStageProgressResponse response) override;
    Task<> OnDestroyAsync(MissionClearReason clearReason, CancellationToken cancellationToken) override;

private:
    void InstantiateCollectable(const CollectableObjectConfig& config);
    void OnCollectableCollected(ICollectableStatic* collectable);

    IStaticCollectableFactory& _staticCollectableFactory;
    std::vector<ICollectableStatic*> _collectables;
    std::vector<SceneObject*> _collectableTargets;  // the points at which they were placed
    std::unique_ptr<MissionPointOfInterest> _pointOfInterest;
    CountedGoal _goal;
};

}  // namespace game
