#pragma once
#include "engine/base/Vector.h"
#include "game/city/traffic/SignalType.h"
#include "game/common/IStateMachine.h"

namespace engine {
struct RayHit;
}

namespace game {

class ICarAI;
class IRoadsSystemService;
struct CarConfiguration;
struct CarState;
struct ObstacleDetectors;
struct ObstaclesDetectorState;

/// How a car that drives by itself steers, keeps its speed and backs out of a jam.
class AbstractCarState : public IBaseState {
public:
    AbstractCarState(CarState& state, const CarConfiguration& configuration)
        : State(state), Configuration(configuration) {}
    void Exit() override { _startStuckTime = _reverseEndTime = -1; }
    void OnUpdate(float) override {}
    void OnFixedUpdate(float) override {}

protected:
    static constexpr float ReachPointRadiusSqr = 0.25f;  // m²

    virtual float GetMaxSpeed() const;
    void SetCarInputs(Vector3 targetDirection, bool isAllowedAccelerate);
    bool CanUseRaycast() const;
    void OnUseRaycast();
    bool IsStopping() const;
    bool IsForced() const;  // it drives on, whatever stands there
    /// The nearest thing ahead that is not the car itself; `car` stays nullptr for anything but a car of the traffic.
    bool HasCarForward(float& distance, ICarAI*& car, std::uint32_t layers, bool rotateDirectionToSteering);
    void CastRayToObstacle(ObstaclesDetectorState& detector) const;
    bool DetectObstacle(ObstacleDetectors& detectors) const;  // whether something stands on that side
    SignalType GetNextSignal() const;
    void InitNextRoad(IRoadsSystemService& roads) const;

    CarState& State;
    const CarConfiguration& Configuration;
    float DistanceOnPath = 0;  // m

private:
    bool FindHit(Vector3 direction, float length, std::uint32_t layers, RayHit& nearest) const;
    float GetAcceleration(Vector3 direction) const;
    float GetSteer(Vector3 direction) const;
    void CheckReverse(float acceleration);

    float _lastRaycastTime = 0;
    bool _hasForwardCar = false;
    bool _looksAside = false;
    Vector3 _startReversePosition{0};
    float _reverseEndTime = -1, _startStuckTime = -1;
    bool _isReverse = false;
};

/// Puts it on its lane.
class InitializeCarState final : public AbstractCarState {
public:
    InitializeCarState(CarState& state, const CarConfiguration& configuration, IRoadsSystemService& roads)
        : AbstractCarState(state, configuration), _roads(roads) {}
    void Enter() override;

private:
    ObstacleDetectors LaneDetectors(float from) const;  // a half circle of them, from that angle on

    IRoadsSystemService& _roads;
};
/// Takes the road behind the crossing.
class SetTargetPointState final : public AbstractCarState {
public:
    SetTargetPointState(CarState& state, const CarConfiguration& configuration, IRoadsSystemService& roads)
        : AbstractCarState(state, configuration), _roads(roads) {}
    void Enter() override;

private:
    IRoadsSystemService& _roads;
};
/// Follows its lane to the end.
class MoveCarState final : public AbstractCarState {
public:
    using AbstractCarState::AbstractCarState;
    void Enter() override;
    void Exit() override;
    void OnUpdate(float deltaTime) override;

private:
    void CheckTargetPoint();
    bool IsReachOutputPoint() const;
    void LookAhead();
    void LeaveJam(bool isStopSignal);
    /// Beside a car that is slower than it wants to be itself, where there is another lane that is free.
    bool TryRequestChangeLane(const CarState& ahead);

    Vector3 _nextTargetPosition{0}, _outputPosition{0};
    float _standsSince = -1;
};
/// Takes the lane that was asked for.
class ChangeLaneState final : public AbstractCarState {
public:
    ChangeLaneState(CarState& state, const CarConfiguration& configuration, IRoadsSystemService& roads)
        : AbstractCarState(state, configuration), _roads(roads) {}
    void Enter() override;

private:
    IRoadsSystemService& _roads;
};
/// Crosses the crossing.
class TurnCarState final : public AbstractCarState {
public:
    using AbstractCarState::AbstractCarState;
    void Enter() override;
    void Exit() override;
    void OnUpdate(float deltaTime) override;

protected:
    float GetMaxSpeed() const override;

private:
    bool IsAllowedAccelerate() const;
    void LookAhead();

    Vector3 _outPosition{0}, _endDirection{0};
    float _turnDistance = 0;
    float _lastFreeMovementTime = 0;
};
/// Drives to a point, whatever the roads say, and brakes there.
class ForceMoveToPositionCarState final : public AbstractCarState {
public:
    using AbstractCarState::AbstractCarState;
    void Enter() override;
    void OnUpdate(float deltaTime) override;

private:
    Vector3 _nextWaypointPosition{0};
    float _startMovementTime = 0;  // game time
    bool _startMove = false;       // it has got going
};
/// Stands, and wants nothing.
class EmptyCarState final : public AbstractCarState {
public:
    using AbstractCarState::AbstractCarState;
    void Enter() override;
};
class CarCrashedState final : public AbstractCarState {
public:
    using AbstractCarState::AbstractCarState;
    void Enter() override;
};
/// The player drives it.
class CarStolenState final : public AbstractCarState {
public:
    using AbstractCarState::AbstractCarState;
    void Enter() override;
    void Exit() override;
};

}  // namespace game
