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

    std::vector<int> TargetPoints;       // the first is enough to win; each is worth a star in the result
    float DriftPointsMultiplier = 0;     // points per second for a perfect drift
    Vector2 MinMaxDriftSpeed{0};         // m/s; no points below x, full points from y on
    Vector2 MinMaxDriftAngle{0};         // degrees; no points below x, full points from y on
    Vector2 MinMaxDriftTime{0};          // s since the drift began; no points below x, full points from y on
    bool ApplyScoreAfterTimeUp = false;  // true: when time is up, the score counts; false: the player loses
    float PunchAnimationStep = 0;        // points

    DESCRIBED(DriftStageConfig)
};

/// Scores the current drift, and adds up the points.
class DriftScore {
public:
    explicit DriftScore(const DriftStageConfig& config) : _config(config) {}
    /// Processes one frame of driving; `time` is game time, and both times are in seconds. Returns true if the drift is
    /// long enough to score.
    bool Update(float speed, float velocityAngle, float time, float delta);
    float Total() const { return _total; }
    float Slide() const { return _slide; }  // for the current drift
    float Best() const { return _best; }    // in a single drift
    int SlideCount() const { return _slideCount; }

private:
    static constexpr float ExcessDriftAngle = 100;  // degrees; beyond that, it is a spin

    const DriftStageConfig& _config;
    float _total = 0, _slide = 0, _best = 0;
    float _slideStart = 0;  // game time
    int _slideCount = 0;
    bool _isSliding = false;
};

/// The player scores points by drifting, then drives to the finish.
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
    enum class Result { Open, Won, TooFewPoints, TimeIsUp };  // announced once the screen is black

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
    Subscription _healthChanges;  // the car's
    DriftScore _score;
    float _stageEndTime = 0;  // game time
    float _driftAnimationIteration = 1;
    int _collisions = 0;
    bool _isFinished = false;
    Result _result = Result::Open;
    Event<> _onStageStateChanged;
};

}  // namespace game
