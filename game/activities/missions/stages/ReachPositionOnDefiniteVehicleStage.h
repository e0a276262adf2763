#pragma once
#include <memory>
#include <optional>

#include "engine/base/Format.h"
#include "engine/loop/Routine.h"
#include "game/activities/missions/stages/AbstractMissionStage.h"
#include "game/activities/missions/stages/parts/MissionCar.h"
#include "game/world/points/PointsOfInterest.h"

namespace game {

class CarMissionEntity;
class ICarTrafficService;
class IVehicle;
class StaticMessageObjective;

struct ReachPositionOnDefiniteVehicleStageConfig : AbstractMissionStageConfig {
    std::string StageName() const override {
        return Format("Добраться до точки на [{0}] машине.", MissionCar::Label(CarId));
    }

    LocalizationId SideGoalLocalizationId;  // while the player is not in the car
    MissionEntityId CarId;
    MissionPointId VehicleSpawnPoint;
    MissionPointId FinishSpawnPoint;
    GameObjectAssetId FinishAssetId;  // shown at the finish; missing: nothing

    DESCRIBED(ReachPositionOnDefiniteVehicleStageConfig)
};

/// The player has to get into a certain car and drive it to a place.
class ReachPositionOnDefiniteVehicleStage final
    : public AbstractMissionStage<ReachPositionOnDefiniteVehicleStageConfig> {
public:
    ReachPositionOnDefiniteVehicleStage(const ReachPositionOnDefiniteVehicleStageConfig& config,
                                        const BaseMissionStageServicesContainer& services,
                                        ICarTrafficService* carTrafficService)
        : AbstractMissionStage(config, services), _carTrafficService(carTrafficService) {}

protected:
    bool IsStageComplete() const override { return _isPlayerInCar && _isPlayerReachFinish; }
    void AddFailConfigs(FailConfigs& configs) override;
    Task<> OnPrepareAsync(CancellationToken cancellationToken) override;
    void OnEnter() override;
    void OnExit(MissionStageProgressResponse response) override;
    Task<> OnDestroyAsync(MissionClearReason clearReason, CancellationToken cancellationToken) override;

private:
    static constexpr float SqrMinDistanceToFinishToSuccess = 16;  // m²

    Routine StageLoop();
    void Check();
    void ShowGoal();
    void Clear();

    ICarTrafficService* _carTrafficService;
    CarMissionEntity* _carMissionEntity = nullptr;
    Ref<SceneObject> _finishObject;
    std::shared_ptr<StaticMessageObjective> _sitToCarObjective, _reachFinishObjective;
    std::optional<MissionPointOfInterest> _finishPointOfInterest, _carPointOfInterest;
    Routine _stageLoop;
    int _sitInCarAmount = 0;
    bool _isPlayerInCar = false;
    bool _isPlayerReachFinish = false;
};

}  // namespace game
