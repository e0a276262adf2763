#pragma once
#include "engine/base/Ref.h"
#include "engine/base/Vector.h"
#include "game/city/traffic/CarSight.h"
#include "game/city/traffic/SignalType.h"
#include "game/city/traffic/roads/CrossingWay.h"
#include "game/common/IStateMachine.h"

namespace engine {
class SceneObject;
struct RayHit;
}  // namespace engine

namespace game {

class ICarAI;
class IRoadsSystemService;
class IVehicle;
struct CarConfiguration;
struct CarState;
struct LaneConnection;
struct ObstacleDetectors;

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
    virtual bool CanReverse() const { return true; }
    virtual bool IsStuck() const { return false; }  // though it doesn't even try to drive
    virtual void OnBackedOut() {}                   // from where it was stuck
    void SetCarInputs(Vector3 targetDirection, bool isAllowedAccelerate);
    void BackOut();  // for a moment, if nobody stands behind it
    bool CanUseRaycast() const;
    void OnUseRaycast();
    bool IsStopping() const;
    bool IsForced() const;  // it is in a hurry to leave a jam
    /// The nearest thing ahead that is not the car itself.
    bool HasCarForward(RayHit& hit, std::uint32_t layers, bool rotateDirectionToSteering);
    bool FindHit(Vector3 direction, float length, std::uint32_t layers, RayHit& nearest) const;
    bool DetectObstacle(ObstacleDetectors& detectors) const;  // whether something stands on that side
    SignalType GetNextSignal() const;
    void InitNextRoad(IRoadsSystemService& roads) const;
    static bool IsClosed(const LaneConnection& way);

    CarState& State;
    const CarConfiguration& Configuration;
    float DistanceOnPath = 0;  // m

private:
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

/// The car finds its lane.
class InitializeCarState final : public AbstractCarState {
public:
    InitializeCarState(CarState& state, const CarConfiguration& configuration, IRoadsSystemService& roads)
        : AbstractCarState(state, configuration), _roads(roads) {}
    void Enter() override;

private:
    ObstacleDetectors LaneDetectors(float from) const;  // a half circle of them, from that angle on

    IRoadsSystemService& _roads;
};
/// The car takes the road behind the crossing.
class SetTargetPointState final : public AbstractCarState {
public:
    SetTargetPointState(CarState& state, const CarConfiguration& configuration, IRoadsSystemService& roads)
        : AbstractCarState(state, configuration), _roads(roads) {}
    void Enter() override;

private:
    IRoadsSystemService& _roads;
};
/// On its way through the city, lane by lane. It looks out for all who are on that way.
class RoadCarState : public AbstractCarState, public IWayAhead {
public:
    RoadCarState(CarState& state, const CarConfiguration& configuration, CarSight& sight)
        : AbstractCarState(state, configuration), Sight(sight) {}
    void Enter() override;
    void Exit() override;

protected:
    bool CanReverse() const override { return !Sight.IsSomebodyBehind(); }
    bool IsStuck() const override { return _isHeld && Sight.IsFaced(); }
    float TurnSpeed() const;  // m/s, for the way over the next crossing
    bool IsHeld() const { return _isHeld; }
    bool Brakes() const { return _isHeld || _brakesHard; }
    /// Takes over how quick it may be because of the cars ahead, and adds the people.
    void LimitSpeed(float speedForCars);
    /// A point of its way at that metre, or beside it where it goes round somebody.
    Vector3 Beside(Vector3 point, Vector3 next, float at) const;
    bool GoesRound(float place) const;

    CarSight& Sight;
    CarSight::Detour Detour;
    CrossingWay Crossing;         // behind this lane, or the one that it is on
    float PersonWaitTime = 0;     // s that somebody on the roadway has held it up
    bool WaitsForParked = false;  // somebody has left his car in its lane

private:
    void Hoot(bool isHeldByPerson);

    bool _isHeld = false, _brakesHard = false;
    float _heldSince = -1, _nextHorn = 0;  // game time
};
/// The car follows its lane to the end.
class MoveCarState final : public RoadCarState {
public:
    using RoadCarState::RoadCarState;
    void Enter() override;
    void Exit() override;
    void OnUpdate(float deltaTime) override;
    Vector3 PointAhead(float metres) const override;
    float Astray() const override;

protected:
    float GetMaxSpeed() const override;

private:
    void CheckTargetPoint();
    bool IsReachOutputPoint() const;
    void LookAhead();
    float SpeedForHit(const RayHit& hit);
    float SpeedForSeen();
    bool WaitsFor(const IVehicle& ahead, float room);
    void MakeRoomFor(const CarState& ahead, float room);
    void LeaveJam();
    void TryTakeOtherWay(bool isBlocked);
    void TakeOtherWay();
    /// Beside somebody who is slower than it wants to be itself, where there is another lane that is free.
    bool TryRequestChangeLane(float speedAhead, bool isObstacle);
    /// Where there is none it goes round a parked car or a wreck through the lane of those who come towards it, or
    /// where cars park.
    void TryPass(float room);
    /// It needs no other lane for one that only sticks out into its own.
    void GoRound();
    bool IsStrangers(const IVehicle& vehicle);
    bool IsAtRedLight() const;
    Vector3 PointOnWay(float at) const;  // of the lane, or beside it where it passes somebody

    Vector3 _nextTargetPosition{0}, _outputPosition{0};
    float _place = 0;  // m along the lane
    float _standsSince = -1;
    bool _passesLight = false;   // it was too near to stop when the light changed
    Ref<SceneObject> _signal;    // that it stops at
    float _parkedSince = -1;     // game time, the car ahead
    float _blockedSince = 0;     // game time, its way over the crossing
    bool _isWayChecked = false;  // that cars may drive there
};
/// The car takes the lane that was asked for.
class ChangeLaneState final : public AbstractCarState {
public:
    ChangeLaneState(CarState& state, const CarConfiguration& configuration, IRoadsSystemService& roads)
        : AbstractCarState(state, configuration), _roads(roads) {}
    void Enter() override;

private:
    IRoadsSystemService& _roads;
};
/// The car crosses the crossing.
class TurnCarState final : public RoadCarState {
public:
    using RoadCarState::RoadCarState;
    void Enter() override;
    void Exit() override;
    void OnUpdate(float deltaTime) override;
    Vector3 PointAhead(float metres) const override;
    float Astray() const override;

protected:
    float GetMaxSpeed() const override;
    void OnBackedOut() override;

private:
    void LookAhead();
    void GoRound();
    Vector3 PointOnWay(float at) const;  // over the crossing, or beside whom it goes round

    Vector3 _outPosition{0}, _endDirection{0};
    float _turnDistance = 0;
    float _place = 0;  // m along the way
    float _lastFreeMovementTime = 0;
};
/// The car drives to a point, whatever the roads say, and brakes there.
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
    bool _startMove = false;       // it has got going
};
/// The car stands, and wants nothing.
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
