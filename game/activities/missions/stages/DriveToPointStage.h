#pragma once
#include <memory>

#include "engine/base/Owned.h"
#include "engine/loop/Routine.h"
#include "game/activities/missions/stages/AbstractMissionStage.h"
#include "game/activities/missions/stages/parts/CarChallenge.h"

namespace game {

class IDriveToPointController;
class ProgressionObjective;

struct DriveToPointStageConfig : CarChallengeStageConfig {
    std::string StageName() const override { return "Добраться до точки"; }

    float HeightForRespawnCar = 0;         // m: an airborne car below this height is put back …
    float FallDistanceForRespawnCar = 10;  // … and so is one that has fallen this far

    DESCRIBED(DriveToPointStageConfig)
};

/// The player has to drive to the finish in time.
class DriveToPointStage final : public AbstractMissionStage<DriveToPointStageConfig> {
public:
    DriveToPointStage(const DriveToPointStageConfig& config, const BaseMissionStageServicesContainer& services,
                      ICarPool* carPool, ICarTrafficService* carTrafficService);

protected:
    bool IsStageComplete() const override { return _isStageCompleted && !_isEndStageRunning; }
    void AddFailConfigs(FailConfigs& configs) override;
    void AddBeforePrepareRevertableActions(RevertableActions& actions) override;
    Task<> OnPrepareAsync(CancellationToken cancellationToken) override;
    void OnEnter() override;
    void OnExit(MissionStageProgressResponse response) override;
    Task<> OnDestroyAsync(MissionClearReason clearReason, CancellationToken cancellationToken) override;

private:
    float RemainingTime() const;  // s
    std::string TimerText(float progress) const;
    Routine StageLoop();
    void CheckHeightAndReset();
    void OnFinishTrigger(IVehicle* vehicle);
    void OnCheckpointTrigger(IVehicle* vehicle, Vector3 position, Quaternion rotation);
    void End(bool isWon);

    Owned<CarChallenge> _challenge;
    Ref<IDriveToPointController> _levelController;
    std::shared_ptr<ProgressionObjective> _progressionObjective;
    Routine _stageLoop, _endRoutine;
    float _stageEndTime = 0;      // game time
    float _lastGroundHeight = 0;  // m
    bool _isStageCompleted = false;
    bool _isStageFailed = false;
    bool _isEndStageRunning = false;  // the result isn't announced until the screen is black
};

}  // namespace game
