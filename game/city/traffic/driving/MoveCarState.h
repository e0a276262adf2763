#pragma once
#include "game/city/traffic/driving/RoadCarState.h"

namespace game {

/// The car follows its lane to the end.
class MoveCarState final : public RoadCarState {
public:
    MoveCarState(CarState& state, const CarConfiguration& configuration, CarSight& sight,
                 const ICarTrafficService& traffic)
        : RoadCarState(state, configuration, sight), _traffic(traffic) {}
    void Enter() override;
    void Exit() override;
    void OnUpdate(float deltaTime) override;
    Vector3 PointAhead(float metres) const override;
    float Astray() const override;

protected:
    float GetMaxSpeed() const override;
    void OnBackedOut() override;

private:
    void BeginPath();
    void CheckTargetPoint();
    bool IsReachOutputPoint() const;
    void LookAhead();
    float SpeedForHit(const RayHit& hit);
    float SpeedForSeen();
    bool WaitsFor(const IVehicle& ahead, float room);
    bool StandsOnLine() const;  // of a light that isn't green
    void LeaveJam();
    void TryTakeOtherWay(bool isBlocked);
    void TakeOtherWay();
    /// Moves beside someone slower, if there is another free lane.
    bool TryRequestChangeLane(float speedAhead, bool isObstacle);
    /// Without such a lane, it goes round a parked car or a wreck through the oncoming lane, or along the parking bays.
    void TryPass(float room);
    /// For a car that only sticks out into its lane, it needs no other lane.
    void GoRound();
    bool GoesRoundOnCrossing() const;
    bool IsStrangers(const IVehicle& vehicle);
    bool IsAtRedLight() const;
    bool RunsLight() const;
    Vector3 PointOfLane(float at) const;  // and on the path across the crossing behind it
    Vector3 PointOnWay(float at) const;   // in the lane, or beside it while passing

    const ICarTrafficService& _traffic;
    Vector3 _nextTargetPosition{0}, _outputPosition{0};
    float _place = 0;            // m along the lane
    bool _passesLight = false;   // it was too close to stop when the light changed
    float _parkedSince = -1;     // game time, for the car ahead
    float _blockedSince = 0;     // game time, for its path across the crossing
    bool _isWayChecked = false;  // whether cars may drive there
};

}  // namespace game
