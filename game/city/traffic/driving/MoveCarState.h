#pragma once
#include "engine/base/Ref.h"
#include "game/city/traffic/driving/RoadCarState.h"

namespace engine {
class SceneObject;
}

namespace game {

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
    void OnBackedOut() override;

private:
    void CheckTargetPoint();
    bool IsReachOutputPoint() const;
    void LookAhead();
    float SpeedForHit(const RayHit& hit);
    float SpeedForSeen();
    bool WaitsFor(const IVehicle& ahead, float room);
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
    bool GoesRoundOnCrossing() const;
    bool IsStrangers(const IVehicle& vehicle);
    bool IsAtRedLight() const;
    Vector3 PointOfLane(float at) const;  // and of the way over the crossing behind it
    Vector3 PointOnWay(float at) const;   // of the lane, or beside it where it passes somebody

    Vector3 _nextTargetPosition{0}, _outputPosition{0};
    float _place = 0;  // m along the lane
    float _standsSince = -1;
    bool _passesLight = false;   // it was too near to stop when the light changed
    Ref<SceneObject> _signal;    // that it stops at
    float _parkedSince = -1;     // game time, the car ahead
    float _blockedSince = 0;     // game time, its way over the crossing
    bool _isWayChecked = false;  // that cars may drive there
};

}  // namespace game
