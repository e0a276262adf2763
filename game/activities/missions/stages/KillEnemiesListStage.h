#pragma once
#include <memory>
#include <vector>

#include "engine/base/Format.h"
#include "engine/base/OrderedMap.h"
#include "game/activities/missions/stages/AbstractMissionStage.h"
#include "game/activities/missions/stages/parts/CountedGoal.h"
#include "game/activities/missions/stages/parts/NearestEnemyMark.h"
#include "game/units/factory/BaseNpcBlueprint.h"
#include "game/units/factory/UnitBlueprintConfig.h"

namespace game {

class ICarTrafficService;
class IUnitFactory;

struct KillEnemiesListStageConfig : AbstractMissionStageConfig {
    std::string StageName() const override { return Format("Убить {0} противников.", EnemySet.Items().size()); }

    LocalizationId GoalCounterLocalizationId;
    OrderedMap<MissionPointId, UnitBlueprintConfig> EnemySet;  // the enemy at each point
    std::vector<UnitAttribute> Attributes;                     // added to each of them
    bool DisableNearestEnemyIcon = false;
    MissionEntityId CarId;    // a car of the mission for the player's use; missing: none
    MissionPointId CarPoint;  // where the car is put when the stage starts, if it isn't nearby

    DESCRIBED(KillEnemiesListStageConfig)
};

/// The player has to beat several enemies. A marker leads to the nearest one until an enemy has noticed him.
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
        Subscription EnemyChanged;
    };

    void BringCar();
    void SpawnUnit(const UnitBlueprintConfig& config, const MissionPointConfig& point);
    void ShowBar();
    void Watch(Enemy& enemy);
    void UnitDead(std::size_t index);
    void UpdateMark();

    IUnitFactory& _unitFactory;
    ICarTrafficService& _carTrafficService;
    BaseNpcBlueprint _npcBlueprint;
    std::vector<Enemy> _enemies;  // including the dead
    CountedGoal _goal;
    std::shared_ptr<ProgressionObjective> _bar;  // nullptr if there is none
    NearestEnemyMark _mark;
};

}  // namespace game
