#pragma once
#include <memory>
#include <vector>

#include "engine/base/Format.h"
#include "engine/base/OrderedMap.h"
#include "engine/loop/Routine.h"
#include "game/activities/missions/stages/AbstractMissionStage.h"
#include "game/activities/missions/stages/parts/CountedGoal.h"
#include "game/units/factory/BaseNpcBlueprint.h"
#include "game/units/factory/UnitBlueprintConfig.h"
#include "game/world/points/PointsOfInterest.h"
#include "game/world/points/PositionProviders.h"

namespace game {

class EnemySensor;
class ICarTrafficService;
class IUnitFactory;

struct KillEnemiesListStageConfig : AbstractMissionStageConfig {
    std::string StageName() const override { return Format("Убить {0} противников.", EnemySet.Items().size()); }

    LocalizationId GoalCounterLocalizationId;
    OrderedMap<MissionPointId, UnitBlueprintConfig> EnemySet;  // who stands where
    std::vector<UnitAttribute> Attributes;                     // of each of them
    bool DisableNearestEnemyIcon = false;
    MissionEntityId CarId;    // a car of the mission that the player fights with; missing: none
    MissionPointId CarPoint;  // where it stands when the stage starts anew, and it is somewhere else or gone

    DESCRIBED(KillEnemiesListStageConfig)
};

/// A marker leads to the nearest of them, until one has noticed the player.
class KillEnemiesListStage final : public AbstractMissionStage<KillEnemiesListStageConfig> {
public:
    KillEnemiesListStage(const KillEnemiesListStageConfig& config, const BaseMissionStageServicesContainer& services,
                         IUnitFactory* unitFactory, ICarTrafficService* carTrafficService);

protected:
    bool IsStageComplete() const override { return _goal.IsReached(); }
    Task<> OnPrepareAsync(CancellationToken cancellationToken) override;
    void OnEnter() override;
    void OnExit(MissionStageProgressResponse response) override;
    Task<> OnDestroyAsync(MissionClearReason clearReason, CancellationToken cancellationToken) override;

private:
    struct Enemy {
        Ref<IUnit> Unit;
        Subscription Death;
        bool IsDead = false;
        Ref<EnemySensor> Sensor;  // from the stage's beginning until its death
        Subscription EnemyChanged;
    };

    void BringCar();
    void SpawnUnit(const UnitBlueprintConfig& config, const MissionPointConfig& point);
    void ShowBar();
    void Watch(Enemy& enemy);
    void UnitDead(std::size_t index);
    void CheckVisiblePointOfInterest();
    Vector3 GetNearestEnemyPosition() const;
    Routine UpdateIconPosition();
    void RemovePointOfInterest();

    IUnitFactory& _unitFactory;
    ICarTrafficService& _carTrafficService;
    BaseNpcBlueprint _npcBlueprint;
    std::vector<Enemy> _enemies;  // dead ones too
    CountedGoal _goal;
    std::shared_ptr<ProgressionObjective> _bar;  // nullptr: none
    std::shared_ptr<PointOfInterestDynamicPositionProvider> _pointPositionProvider;
    MissionPointOfInterest _nearestPointOfInterest;
    Routine _updateIconPositionRoutine;
};

}  // namespace game
