#pragma once
#include "game/city/traffic/driving/CarSight.h"
#include "game/city/traffic/driving/CarStates.h"
#include "game/city/traffic/roads/CrossingWay.h"

namespace game {

/// On its way through the city, lane by lane. It looks out for all who are on that way.
class RoadCarState : public AbstractCarState, public IWayAhead {
public:
    RoadCarState(CarState& state, const CarConfiguration& configuration, CarSight& sight)
        : AbstractCarState(state, configuration), Sight(sight) {}
    void Enter() override;
    void Exit() override;

protected:
    static constexpr float LongestStop = 30;  // s, longer than any red light
    static constexpr float PullOutWay = 7;    // m in which it gets beside its way
    static constexpr float WayBack = 8;       // m in which it is in the middle of its way again
    static constexpr float LongWay = 1000;    // m

    bool CanReverse() const override { return Sight.HasRoomBehind(); }
    bool IsStuck() const override { return _isHeld && Ahead.IsFaced && !Ahead.IsInRight; }
    float TurnSpeed() const;  // m/s, for the way over the next crossing
    bool IsHeld() const { return _isHeld; }
    bool Brakes() const { return _isHeld || _brakesHard; }
    /// Takes over how quick it may be because of the cars ahead, and adds the people.
    void LimitSpeed(SpeedLimit limit);
    /// A point of its way at that metre, or beside it where it goes round somebody.
    Vector3 Beside(Vector3 point, Vector3 next, float at) const;
    bool GoesRound(float place) const;
    /// Onto the way behind this one: turning back before it is past them, it would touch those it goes round with its
    /// tail.
    void KeepDetour(float length);

    CarSight& Sight;
    CarSight::Ahead Ahead;        // the cars on its way, when it last looked
    CarSight::People People;      // likewise
    CrossingWay Crossing;         // behind this lane, or the one that it is on
    float PersonWaitTime = 0;     // s that somebody on the roadway has held it up
    bool WaitsForParked = false;  // somebody has left his car in its lane

private:
    void Hoot(bool isHeldByPerson);

    bool _isHeld = false, _brakesHard = false;
    float _heldSince = -1, _nextHorn = 0;  // game time
};

}  // namespace game
