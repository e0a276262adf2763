#pragma once
#include <array>
#include <limits>
#include <optional>

#include "game/vehicles/simulation/AIConfigs.h"
#include "game/vehicles/simulation/AIPath.h"
#include "game/vehicles/simulation/ICarControl.h"

namespace engine {
class RigidBody;
}

namespace game {

class CarController;

/// An area in which computer drivers may use their boost.
class AITrigger : public Component {
public:
    float BoostProbability = 0;
    DESCRIBED(AITrigger)
};

/// A computer driving the car next to it. If stuck, it backs up a little; if it is soon stuck again, it is put back on
/// its wheels.
class BaseAIControl : public Component {
public:
    const BaseAIConfigAsset* AIConfigAsset = nullptr;

    CarController* Car() const { return _car.Get(); }
    const ICarControl& Control() const { return _control; }
    bool IsReversing() const { return _isReversing; }

protected:
    void OnStart() override;
    void OnDestroyed() override;
    void OnTriggerEntered(Collider& own, Collider& other) override;
    void OnTriggerLeft(Collider& own, Collider& other) override;

    const BaseAIConfig& Config() const { return AIConfigAsset->AIConfig; }
    bool IsReady() const { return _car && AIConfigAsset != nullptr; }
    float HeadingTo(Vector3 point) const;  // degrees, to the right
    float SpeedForBend(Vector3 ahead, float limit) const;
    float ThrottleFor(float speed) const;  // to reach this speed; negative to brake
    void SetVertical(float vertical);
    void SteerTo(Vector3 point);
    bool GoesBack();
    void CheckStuck(float reverseThrottle);
    struct Sight {
        Ref<RigidBody> Body;  // may be missing
        float Distance = std::numeric_limits<float>::max();
    };
    std::optional<Sight> Look(Vector3 from, Vector3 direction, float distance) const;  // looks for other cars

    ChangableCarControl _control;

private:
    void SetActiveTrigger(AITrigger* trigger);

    Ref<CarController> _car;
    Ref<AITrigger> _activeTrigger;
    bool _isReversing = false;
    float _reverseTimer = 0;
    float _lastReverseTime = std::numeric_limits<float>::lowest();

    DESCRIBED(BaseAIControl)
};

class PositioningAIControl : public BaseAIControl {
public:
    Ref<game::AIPath> AIPath;  // if missing, the scene's first one

    float ProgressDistance() const { return _progressDistance; }  // m along the path
    bool Finished() const { return !AIPath->LoopedPath && _progressDistance >= AIPath->Length(); }

protected:
    void OnStart() override;
    void OnFixedUpdate() override;
    virtual void MoveForward() = 0;
    RoutePoint TargetPoint() const;          // where it steers to
    RoutePoint TurnPredictionPoint() const;  // where it looks for bends
    float SpeedLimit() const { return _progressPoint.SpeedLimit; }

private:
    void UpdateProgress();

    float _progressDistance = 0;
    RoutePoint _progressPoint;

    DESCRIBED(PositioningAIControl)
};

/// A computer driver that overtakes.
class RaceAIControl : public PositioningAIControl {
public:
    float CurrentHorizontalOffset() const { return _currentHorizontalOffset; }  // m to the right of the line

protected:
    void OnStart() override;
    void MoveForward() override;

private:
    float WantedOffset(const RoutePoint& target) const;
    void LookAhead();
    void LookBeside();

    RaceAIConfig _config;
    std::array<std::optional<Sight>, 3> _mainHits;        // left, right, middle
    std::array<std::optional<Sight>, 2> _additionalHits;  // left, right
    Sight _ahead;
    float _currentHorizontalOffset = 0;
    float _lastMainHitsTime = std::numeric_limits<float>::lowest();
    float _lastAdditionalHitsTime = std::numeric_limits<float>::lowest();

    DESCRIBED(RaceAIControl)
};

/// A computer driver that takes bends with the handbrake.
class DriftAIControl : public PositioningAIControl {
protected:
    void OnStart() override;
    void MoveForward() override;

private:
    void LookAhead();

    DriftAIConfig _config;
    Sight _ahead;
    float _lastMainHitTime = std::numeric_limits<float>::lowest();

    DESCRIBED(DriftAIControl)
};

/// A computer driver that waits until it sees its target, and then follows it for ever.
class PursuitAIControl : public BaseAIControl {
public:
    Ref<RigidBody> TargetRB;
    bool InPursuit() const { return _inPursuit; }

protected:
    void OnStart() override;
    void OnFixedUpdate() override;

private:
    void MoveForward();
    bool SeesTarget();

    PursuitAIConfig _config;
    bool _inPursuit = false;
    float _lastHitTime = std::numeric_limits<float>::lowest();

    DESCRIBED(PursuitAIControl)
};

}  // namespace game
