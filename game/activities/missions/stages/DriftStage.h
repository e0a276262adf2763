#pragma once
#include <memory>
#include <vector>

#include "engine/base/Owned.h"
#include "engine/base/Subscription.h"
#include "engine/loop/Routine.h"
#include "game/activities/missions/stages/AbstractMissionStage.h"
#include "game/activities/missions/stages/parts/CarChallenge.h"

namespace game {

class IDriveToPointController;
class ProgressionObjective;

struct DriftStageConfig : CarChallengeStageConfig {
    std::string StageName() const override { return "Добраться до точки набрать очки дрифта"; }

    std::vector<int> TargetPoints;       // the first one wins; the result's stars take all
    float DriftPointsMultiplier = 0;     // points per second of a perfect slide
    Vector2 MinMaxDriftSpeed{0};         // m/s; nothing below the first, all from the second on
    Vector2 MinMaxDriftAngle{0};         // degrees; nothing below the first, all from the second on
    Vector2 MinMaxDriftTime{0};          // s since the slide began; nothing below the first, all from the second on
    bool ApplyScoreAfterTimeUp = false;  // time up is the finish, too; else it is a failure
    float PunchAnimationStep = 0;        // points

    DESCRIBED(DriftStageConfig)
};

/// Counts how a car slides now, and what that has brought.
class DriftScore {
public:
    explicit DriftScore(const DriftStageConfig& config) : _config(config) {}
    /// One frame of driving; game time and its step, in seconds. True: it slides long enough to score.
    bool Update(float speed, float velocityAngle, float time, float delta);
    float Total() const { return _total; }
    float Slide() const { return _slide; }  // of the present one
    float Best() const { return _best; }    // of one slide
    int SlideCount() const { return _slideCount; }

private:
    static constexpr float ExcessDriftAngle = 100;  // degrees: that is a spin

    const DriftStageConfig& _config;
    float _total = 0, _slide = 0, _best = 0;
    float _slideStart = 0;  // game time
    int _slideCount = 0;
    bool _isSliding = false;
};

/// The player collects points by sliding, then drives to the finish.
class DriftStage final : public AbstractMissionStage<DriftStageConfig>, public IChangeStageStateProvider {
public:
    DriftStage(const DriftStageConfig& config, const BaseMissionStageServicesContainer& services, ICarPool* carPool,
               ICarTrafficService* carTrafficService);
    Event<>& OnStageStateChanged() override { return _onStageStateChanged; }
    bool IsFailed() const override { return _result == Result::TooFewPoints || _result == Result::TimeIsUp; }
    std::vector<FailMissionStageReason> FailReasons() const override;
    StageExtraInfo ExtraCompleteInfo() const override;
    StageExtraInfo ExtraFailInfo() const override { return ExtraCompleteInfo(); }

protected:
    bool IsStageComplete() const override { return _result == Result::Won; }
    void AddFailConfigs(FailConfigs& configs) override;
    void AddBeforePrepareRevertableActions(RevertableActions& actions) override;
    Task<> OnPrepareAsync(CancellationToken cancellationToken) override;
    void OnEnter() override;
    void OnExit(MissionStageProgressResponse response) override;
    Task<> OnDestroyAsync(MissionClearReason clearReason, CancellationToken cancellationToken) override;

private:
    enum class Result { Open, Won, TooFewPoints, TimeIsUp };  // known once the screen is black

    std::string ProgressTextFormat(float progress) const;
    Routine StageLoop();
    void UpdateDriftPoints();
    void OnCheckpointTrigger(IVehicle* vehicle, Vector3 position, Quaternion rotation);
    void OnCarCollision() { ++_collisions; }
    void OnFinish(IVehicle* vehicle);
    Routine ShowLeaderboard();
    void End(Result result);

    Owned<CarChallenge> _challenge;
    Ref<IDriveToPointController> _levelController;
    std::shared_ptr<ProgressionObjective> _progressionObjective;
    Routine _stageLoop, _endRoutine;
    Subscription _healthChanges;  // of the car
    DriftScore _score;
    float _stageEndTime = 0;  // game time
    float _driftAnimationIteration = 1;
    int _collisions = 0;
    bool _isFinished = false;
    Result _result = Result::Open;
    Event<> _onStageStateChanged;
};

}  // namespace game
