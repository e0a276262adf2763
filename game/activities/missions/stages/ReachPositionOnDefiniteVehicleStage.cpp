#include "game/activities/missions/stages/ReachPositionOnDefiniteVehicleStage.h"

#include "engine/base/Geometry.h"
#include "engine/base/Owned.h"
#include "engine/loop/Waits.h"
#include "game/activities/missions/entities/MissionEntities.h"
#include "game/activities/missions/stages/parts/MissionCar.h"
#include "game/activities/objectives/MissionObjectives.h"
#include "game/common/assets/IGameObjectFactory.h"
#include "game/units/IUnit.h"
#include "game/units/body/IUnitBody.h"
#include "game/vehicles/ICarAI.h"
#include "game/world/points/PositionProviders.h"

namespace game {

static const MissionStages::Kind<ReachPositionOnDefiniteVehicleStageConfig, ReachPositionOnDefiniteVehicleStage> s_kind;

DESCRIBE_DERIVED(ReachPositionOnDefiniteVehicleStageConfig, AbstractMissionStageConfig, SideGoalLocalizationId, CarId,
                 VehicleSpawnPoint, FinishSpawnPoint, FinishAssetId)

void ReachPositionOnDefiniteVehicleStage::AddFailConfigs(FailConfigs& configs) {
    configs.push_back(
        std::make_unique<DestroyCarFailStageListenerConfig>(&MissionCar::Get(*EntityProvider, Config.CarId)));
}

Task<> ReachPositionOnDefiniteVehicleStage::OnPrepareAsync(CancellationToken /*cancellationToken*/) {
    const Vector3 finish = PositionsProvider->Get(Config.FinishSpawnPoint).Position();
    _carMissionEntity = &MissionCar::Get(*EntityProvider, Config.CarId);
    MissionCar::PlaceAt(*_carMissionEntity, PositionsProvider->Get(Config.VehicleSpawnPoint), *_carTrafficService);
    if (!Config.FinishAssetId.IsMissing()) {
        _finishObject = SpawnObject(Config.FinishAssetId, Config.FinishSpawnPoint, false, false);
    }
    _reachFinishObjective = MakeShared<StaticMessageObjective>(Config.MainGoalLocalizationId);
    _sitToCarObjective = MakeShared<StaticMessageObjective>(Config.SideGoalLocalizationId);
    RegisterObjective(_reachFinishObjective);
    RegisterObjective(_sitToCarObjective);
    _finishPointOfInterest.emplace(std::make_shared<PointOfInterestStaticPositionProvider>(finish + IndicatorOffset),
                                   IndicatorType::ReachPoint, MapIconType::ReachPoint, false, true);
    Transform* car = &_carMissionEntity->Entity()->GetTransform();
    _carPointOfInterest.emplace(std::make_shared<PointOfInterestTransformPositionProvider>(car, Vector3{0, 3, 0}),
                                IndicatorType::ObjectOfInterest, MapIconType::ChaseCar, false, true);
    co_return;
}

void ReachPositionOnDefiniteVehicleStage::OnEnter() {
    PointsOfInterestStorage->Add(&*_finishPointOfInterest);
    PointsOfInterestStorage->Add(&*_carPointOfInterest);
    ShowGoal();
    Check();
    _stageLoop = StageLoop();
    _stageLoop.Start(*this);
}

void ReachPositionOnDefiniteVehicleStage::Check() {
    const bool isIn = MissionCar::IsPlayerIn(*Player(), MissionCar::VehicleOf(*_carMissionEntity));
    if (isIn != _isPlayerInCar) {
        _isPlayerInCar = isIn;
        if (isIn) FireSubStageCompleteAnalytic(++_sitInCarAmount, SubStageUtility::SitInCar, {});
        ShowGoal();
    }
    const Vector3 way = PositionsProvider->Get(Config.FinishSpawnPoint).Position() - Player()->Body()->Position();
    _isPlayerReachFinish = isIn && SquaredLength(way) <= SqrMinDistanceToFinishToSuccess;
}

void ReachPositionOnDefiniteVehicleStage::ShowGoal() {
    if (_finishObject) _finishObject->SetActive(_isPlayerInCar);
    _reachFinishObjective->SetVisibility(_isPlayerInCar);
    _sitToCarObjective->SetVisibility(!_isPlayerInCar);
    _finishPointOfInterest->SetIsVisible(_isPlayerInCar);
    _carPointOfInterest->SetIsVisible(!_isPlayerInCar);
}

Routine ReachPositionOnDefiniteVehicleStage::StageLoop() {
    while (!IsStageComplete()) {
        co_await NextFrame{};
        Check();
    }
    FireSubStageCompleteAnalytic(1, SubStageUtility::ReachPoint, {});
}

void ReachPositionOnDefiniteVehicleStage::OnExit(MissionStageProgressResponse /*response*/) { Clear(); }
Task<> ReachPositionOnDefiniteVehicleStage::OnDestroyAsync(MissionClearReason /*clearReason*/,
                                                           CancellationToken /*cancellationToken*/) {
    Clear();
    co_return;
}

void ReachPositionOnDefiniteVehicleStage::Clear() {
    _stageLoop.Stop();
    for (std::optional<MissionPointOfInterest>* point : {&_finishPointOfInterest, &_carPointOfInterest}) {
        if (*point) PointsOfInterestStorage->Remove(&**point);
        point->reset();
    }
    if (_finishObject) GameObjectFactory->Destroy(_finishObject.Get());
    _finishObject = nullptr;
}

}  // namespace game
