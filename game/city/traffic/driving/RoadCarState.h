#pragma once
#include "game/city/traffic/driving/CarSight.h"
#include "game/city/traffic/driving/CarStates.h"
#include "game/city/traffic/roads/CrossingWay.h"

namespace game {

/// Drives through the city, lane by lane, and watches for everyone on its path.
class RoadCarState : public AbstractCarState, public IWayAhead {
public:
    RoadCarState(CarState& state, const CarConfiguration& configuration, CarSight& sight)
        : AbstractCarState(state, configuration), Sight(sight) {}
    void Enter() override;
    void Exit() override;

protected:
    static constexpr float LongestStop = 30;  // s, longer than any red light
    static constexpr float PullOutWay = 7;    // m to get beside its path
    static constexpr float WayBack = 8;       // m to get back to the middle of its path
    static constexpr float LongWay = 1000;    // m

    bool CanReverse() const override { return Sight.HasRoomBehind(); }
    bool IsStuck() const override { return _isHeld && Ahead.IsFaced && !Ahead.IsInRight; }
    float TurnSpeed() const;  // m/s, for the path across the next crossing
    bool IsHeld() const { return _isHeld; }
    bool Brakes() const { return _isHeld || _brakesHard; }
    /// Applies the speed limit from the cars ahead, and adds that from people.
    void LimitSpeed(SpeedLimit limit, bool isOnCrossing);
    /// A point of its path at this metre, or beside it during a detour.
    Vector3 Beside(Vector3 point, Vector3 next, float at) const;
    bool GoesRound(float place) const;
    /// Continues the detour on the next path: if the car turned back before it is past, its tail would hit the
    /// obstacle.
    void KeepDetour(float length);

    CarSight& Sight;
    CarSight::Ahead Ahead;        // the cars on its path, when it last looked
    CarSight::People People;      // likewise
    CrossingWay Crossing;         // behind this lane, or the current one
    float PersonWaitTime = 0;     // s for which somebody on the roadway has held it up
    bool WaitsForParked = false;  // for a car abandoned in its lane

private:
    void Hoot(bool isHeldByPerson);

    bool _isHeld = false, _brakesHard = false;
    float _heldSince = -1, _nextHorn = 0;  // game time
};

}  // namespace game
