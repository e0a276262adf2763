#pragma once
#include <memory>
#include <optional>
#include <string>
#include <vector>

#include "engine/loop/Routine.h"
#include "game/activities/missions/stages/AbstractMissionStage.h"
#include "game/activities/missions/stages/tornado/AnimatedDestroyableByTornadoObject.h"
#include "game/world/points/PointsOfInterest.h"

namespace game {

class CarTornadoVFX;
class ICarAI;
class ITornado;
class ITornadoService;
class PointOfInterestDynamicPositionProvider;
class ProgressionObjective;
class StaticMessageObjective;

struct RunAwayFromTornadoStageConfig : AbstractMissionStageConfig {
    std::string StageName() const override { return "Убежать от торнадо на машине."; }

    LocalizationId DescriptionLocalizationId;  // shown with the cutscene
    int CountDownDuration = 3;                 // s, the last ones of the cutscene
    GameObjectAssetId CutsceneObjectID;        // missing: neither cutscene nor countdown
    MissionPointId CutsceneObjectPosition;
    MissionEntityId CarId;  // for a player who arrives without a car
    MissionPointId VehicleSpawnPoint;
    GameObjectAssetId CarTornadoVFXObject;  // the wind around the car; missing: none
    std::vector<MissionPointId> PathPointIdSet;
    GameObjectAssetId FinishAssetId;  // marks the next point
    MissionPointId TornadoSpawnPoint;
    std::string TornadoId;  // the type that chases him …
    std::vector<MissionPointId> TornadoObstaclePointIdSet;
    std::string TornadoObstacleId;  // … and the type that gets in his way
    bool HasAnimatedObject = false;
    GameObjectAssetId AnimatedObject;  // collapses when the tornado comes near
    MissionPointId AnimatedObjectPoint;
    float StartAnimationDistance = 0;  // m

    DESCRIBED(RunAwayFromTornadoStageConfig)
};

/// The player has to drive along a path, chased by a tornado.
class RunAwayFromTornadoStage final : public AbstractMissionStage<RunAwayFromTornadoStageConfig> {
public:
    RunAwayFromTornadoStage(const RunAwayFromTornadoStageConfig& config,
                            const BaseMissionStageServicesContainer& services, ITornadoService* tornadoService);

protected:
    bool IsStageComplete() const override { return _isPlayerReachFinish; }
    bool BeginsElsewhere() const override { return true; }
    Task<> OnPrepareAsync(CancellationToken cancellationToken) override;
    void OnEnter() override;
    void OnExit(MissionStageProgressResponse response) override;
    Task<> OnDestroyAsync(MissionClearReason clearReason, CancellationToken cancellationToken) override;

private:
    static constexpr float SqrMinDistanceToFinishToSuccess = 16;  // m²

    void PrepareBar();
    void ShowReached(int count);  // the number of markers
    void SeatPlayer();
    void HoldCar(bool isHeld);
    void SpawnTornados();
    void SpawnObjects();
    Task<> ShowCutscene(CancellationToken cancellationToken);
    Routine StageLoop();
    void UpdateCarEffect();
    void ReleasePlayer();
    void Clear();

    ITornadoService& _tornadoService;
    std::vector<Ref<SceneObject>> _spawnedGameObjects;
    std::vector<ITornado*> _tornadoObstacles;
    ITornado* _tornado = nullptr;
    std::shared_ptr<PointOfInterestDynamicPositionProvider> _pathPointPositionProvider;
    std::optional<MissionPointOfInterest> _finishPointOfInterest;
    std::shared_ptr<StaticMessageObjective> _reachFinishObjective;
    std::shared_ptr<ProgressionObjective> _bar;
    int _reached = 0;  // markers
    std::optional<AnimatedDestroyableByTornadoObject> _destroyableByTornadoObject;
    Ref<SceneObject> _pathPointObject;
    Ref<CarTornadoVFX> _carTornadoVFX;
    Ref<ICarAI> _currentCar;
    Routine _stageLoop;
    bool _isCarHeld = false;
    bool _isPlayerReachFinish = false;
};

}  // namespace game
