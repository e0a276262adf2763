#include "game/activities/missions/stages/KillEnemiesListStage.h"

#include "engine/base/Format.h"
#include "engine/base/Geometry.h"
#include "engine/base/Owned.h"
#include "engine/loop/Waits.h"
#include "game/activities/missions/entities/MissionEntities.h"
#include "game/activities/missions/stages/parts/MissionCar.h"
#include "game/activities/missions/stages/parts/StageEnemies.h"
#include "game/ui/services/ProgressBarPopupConfigModifier.h"
#include "game/units/IUnit.h"
#include "game/units/death/IDeathHandler.h"
#include "game/units/factory/IUnitFactory.h"
#include "game/units/factory/NpcInitializeActions.h"
#include "game/units/minds/sensors/EnemySensors.h"

namespace game {

DESCRIBE_DERIVED(KillEnemiesListStageConfig, AbstractMissionStageConfig, GoalCounterLocalizationId, EnemySet,
                 Attributes, DisableNearestEnemyIcon, CarId, CarPoint)

static const MissionStages::Kind<KillEnemiesListStageConfig, KillEnemiesListStage> s_kind;

KillEnemiesListStage::KillEnemiesListStage(const KillEnemiesListStageConfig& config,
                                           const BaseMissionStageServicesContainer& services, IUnitFactory* unitFactory,
                                           ICarTrafficService* carTrafficService)
    : AbstractMissionStage(config, services),
      _unitFactory(*unitFactory),
      _carTrafficService(*carTrafficService),
      _goal(config.MainGoalLocalizationId, config.GoalCounterLocalizationId,
            static_cast<int>(config.EnemySet.Items().size())),
      _mark(PointsOfInterestStorage, IndicatorOffset) {
    _npcBlueprint.AddAction(std::make_shared<SetActiveNpcInitializeAction>(true))
        .AddAction(std::make_shared<AddAttributesNpcInitializeAction>(config.Attributes));
}

Task<> KillEnemiesListStage::OnPrepareAsync(CancellationToken cancellationToken) {
    if (Config.CarId.Value()) BringCar();
    SpawnPacing pacing;
    for (const auto& [point, enemy] : Config.EnemySet.Items()) {
        SpawnUnit(enemy, PositionsProvider->Get(point));
        if (pacing.IsFrameFull()) co_await NextFrame{cancellationToken};
    }
    RegisterObjective(_goal.Objective());
    co_await Seconds{0.1f, cancellationToken};
}

/// Puts the mission's car in its place, unless it is nearby because the player has just arrived in it.
void KillEnemiesListStage::BringCar() {
    constexpr float Near = 60;  // m
    CarMissionEntity& car = MissionCar::Get(*EntityProvider, Config.CarId);
    const MissionPointConfig& point = PositionsProvider->Get(Config.CarPoint);
    const Vector3 way = car.Entity()->GetTransform().Position() - point.Position();
    if (SquaredLength(way) > Near * Near) MissionCar::PlaceAt(car, point, _carTrafficService);
}

void KillEnemiesListStage::SpawnUnit(const UnitBlueprintConfig& config, const MissionPointConfig& point) {
    _npcBlueprint.SetUnit(config).SetPositionAndRotation(point);
    IUnit* unit = _unitFactory.SpawnNpc(_npcBlueprint);
    const std::size_t index = _enemies.size();
    _enemies.push_back({.Unit = unit});
    _enemies.back().Death = unit->DeathHandler()->OnDead().Subscribe({this, [this, index] { UnitDead(index); }});
}

/// If there are no lines of text on the screen, a bar shows the goal, and how many enemies are beaten.
void KillEnemiesListStage::ShowBar() {
    if (!HasProgressBar()) return;
    _bar = MakeShared<ProgressionObjective>(
        ProgressionObjective::ProgressToText{this,
                                             [this](float) { return Format("{0}/{1}", _goal.Done(), _goal.Total()); }},
        std::make_shared<ProgressBarPopupConfigModifier>(Config.MainGoalLocalizationId));
    _bar->SetProgress(_goal.Share());  // when the player returns, some may already be beaten
    RegisterObjective(_bar);
    _bar->SetIsVisible(true);
}

void KillEnemiesListStage::OnEnter() {
    ShowBar();
    for (Enemy& enemy : _enemies) {
        if (enemy.Unit && !enemy.IsDead) Watch(enemy);
    }
    if (!Config.DisableNearestEnemyIcon) _mark.Show(*this, [this] { UpdateMark(); });
}

void KillEnemiesListStage::Watch(Enemy& enemy) {
    enemy.EnemyChanged = UnitAgentSensorStorage::Of(enemy.Unit.Get())
                             ->Get<EnemySensor>()
                             ->OnChangeEnemy()
                             .Subscribe({this, [this](IUnit*, IUnit*) { UpdateMark(); }});
    StageEnemies::Activate(enemy.Unit.Get());
}

void KillEnemiesListStage::UnitDead(std::size_t index) {
    Enemy& enemy = _enemies[index];
    enemy.IsDead = true;
    enemy.Death.End();
    enemy.EnemyChanged.End();
    _goal.SetDone(_goal.Done() + 1);
    if (_bar != nullptr) _bar->SetProgress(_goal.Share());
    UpdateMark();
    FireSubStageCompleteAnalytic(_goal.Done(), SubStageUtility::KillEnemy, {});
}

void KillEnemiesListStage::UpdateMark() {
    std::vector<IUnit*> living;
    for (const Enemy& enemy : _enemies) {
        if (enemy.Unit && !enemy.IsDead) living.push_back(enemy.Unit.Get());
    }
    _mark.Update(Player(), living);
}

void KillEnemiesListStage::OnExit(MissionStageProgressResponse /*response*/) { _mark.Remove(); }

Task<> KillEnemiesListStage::OnDestroyAsync(MissionClearReason /*clearReason*/,
                                            CancellationToken /*cancellationToken*/) {
    _mark.Remove();
    std::vector<Ref<IUnit>> enemies;
    for (const Enemy& enemy : _enemies) enemies.push_back(enemy.Unit);
    _enemies.clear();
    StageEnemies::ReturnAsync(&_unitFactory, std::move(enemies)).Forget();
    co_return;
}

}  // namespace game
