#pragma once
#include "engine/base/Vector.h"
#include "game/city/traffic/driving/SignalType.h"
#include "game/common/IStateMachine.h"

namespace engine {
struct RayHit;
}  // namespace engine

namespace game {

class ICarTrafficService;
class IRoadsSystemService;
struct CarConfiguration;
struct CarState;
struct ObstacleDetectors;

/// How a computer-driven car steers, keeps its speed and backs out of a jam.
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
    virtual float LeastEagerness() const { return 0; }  // 0 to 1, with which it turns round for what is behind it
    virtual bool CanReverse() const { return true; }
    virtual bool IsStuck() const { return false; }           // even though it isn't trying to drive
    virtual const char* SlowsFor() const { return "bend"; }  // if nothing is in its way
    virtual void OnBackedOut() {}                            // after it was stuck
    void SetCarInputs(Vector3 targetDirection, bool isAllowedAccelerate);
    void BackOut();  // for a moment, if nobody is behind it
    bool CanUseRaycast() const;
    void OnUseRaycast();
    bool IsStopping() const;
    bool IsForced() const;  // it is in a hurry to leave a jam
    /// The nearest thing ahead, except for the car itself.
    bool HasCarForward(RayHit& hit, std::uint32_t layers, bool rotateDirectionToSteering);
    bool FindHit(Vector3 direction, float length, std::uint32_t layers, RayHit& nearest) const;
    bool DetectObstacle(ObstacleDetectors& detectors) const;  // whether something is on that side
    SignalType GetNextSignal() const;

    CarState& State;
    const CarConfiguration& Configuration;
    float DistanceOnPath = 0;  // m

private:
    float GetAcceleration(Vector3 direction) const;
    float GetSteer(Vector3 direction) const;
    void CheckReverse(float acceleration);
    const char* WhyHeld(float ownSpeed) const;

    float _lastRaycastTime = 0;
    bool _hasForwardCar = false;
    bool _looksAside = false;
    Vector3 _startReversePosition{0};
    float _reverseEndTime = -1, _startStuckTime = -1;
    float _startReverseTime = 0;
    bool _isReverse = false, _waitsForRoom = false;
};

/// The car gets a new lane, and with it another road behind the crossing.
class AbstractNewLaneState : public AbstractCarState {
public:
    AbstractNewLaneState(CarState& state, const CarConfiguration& configuration, IRoadsSystemService& roads,
                         const ICarTrafficService& traffic)
        : AbstractCarState(state, configuration), Roads(roads), _traffic(traffic) {}

protected:
    void InitNextRoad() const;

    IRoadsSystemService& Roads;

private:
    const ICarTrafficService& _traffic;
};
/// The car finds its lane.
class InitializeCarState final : public AbstractNewLaneState {
public:
    using AbstractNewLaneState::AbstractNewLaneState;
    void Enter() override;

private:
    ObstacleDetectors LaneDetectors(float from) const;  // in a half circle, starting at that angle
};
/// The car has crossed, and takes the lane there.
class SetTargetPointState final : public AbstractNewLaneState {
public:
    using AbstractNewLaneState::AbstractNewLaneState;
    void Enter() override;
};
/// The car moves to the requested lane.
class ChangeLaneState final : public AbstractNewLaneState {
public:
    using AbstractNewLaneState::AbstractNewLaneState;
    void Enter() override;
};
/// The car drives to a point, regardless of the roads, and brakes there.
class ForceMoveToPositionCarState final : public AbstractCarState {
public:
    using AbstractCarState::AbstractCarState;
    void Enter() override;
    void OnUpdate(float deltaTime) override;

protected:
    float GetMaxSpeed() const override;

private:
    Vector3 _nextWaypointPosition{0};
    float _startMovementTime = 0;  // game time
    bool _startMove = false;       // it has started moving
};
/// The car stands still, with nothing to do.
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
/// The player is driving it.
class CarStolenState final : public AbstractCarState {
public:
    using AbstractCarState::AbstractCarState;
    void Enter() override;
    void Exit() override;
};

}  // namespace game
