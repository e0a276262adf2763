#pragma once
#include "game/city/traffic/driving/Crossings.h"
#include "game/city/traffic/driving/DriverView.h"
#include "game/city/traffic/driving/Passing.h"
#include "game/city/traffic/driving/SpeedLimit.h"

namespace game {

/// What a driver sees on the path ahead, including its bends. Each thing there becomes a speed from which he can still
/// stop for it.
class CarSight {
public:
    CarSight(const CarState& state, INpcProvider& npcs, IPlayerProvider& player, ICarVehicleProvider& cars)
        : _view(state, npcs, player, cars) {}

    /// Call it before the others. In a turn the car swings out, and keeps further away from people.
    void LookAlong(const IWayAhead& way, bool isTurn) { _view.LookAlong(way, isTurn); }

    /// People who are on the path, or will be when the car gets there.
    struct People {
        float Speed = driving::NoLimit;
        const IUnit* Nearest = nullptr;  // the one it slows down for; nullptr: nobody
        float Room = driving::NoLimit;   // m, to him
    };
    People LookForPeople(float leastReach);  // m
    /// Cars on the path, stationary or moving.
    struct Ahead {
        SpeedLimit Limit;
        const IVehicle* Nearest = nullptr;  // nullptr: none
        float Room = driving::NoLimit;      // m in front of the nose
        /// It is held up by a stationary car that isn't heading the same way or has no driver: neither will go first.
        bool IsFaced = false;
        bool IsInRight = false;  // the nearest one is in the wrong: it has left its own path to get round something
        bool GivesWay = false;   // to a car that will cross or join its path
        bool Queues = false;     // behind a car going the same way
    };
    /// If its path crosses others, also looks for cars coming there. In a hurry it squeezes past at walking speed.
    Ahead LookForCars(bool isHurried, bool crosses) const;
    /// Whether there is nobody behind it, and no pavement. Stationary cars there are also asked to back out.
    bool HasRoomBehind() const;
    bool IsCarComingBehind() const;  // it would cross the path of a car backing out

    game::Passing& Passing() { return _passing; }
    game::Crossings& Crossings() { return _crossings; }

private:
    bool HasKerbBehind() const;
    float RoomBefore(const IUnit& unit, float reach) const;
    float SpeedBeside(const IUnit& unit) const;
    bool WalksIntoSide(const IUnit& unit) const;
    bool IsInOwnLane(Vector3 point) const;
    /// Checks another car, if its body is on the path; true: it is driving along it. `itsDriver`: nullptr if there is
    /// none.
    bool LookAt(const IVehicle& car, const CarState* itsDriver, bool isHurried, Ahead& ahead) const;
    float SpeedToLetIn(const CarState& other) const;

    DriverView _view;
    game::Passing _passing{_view};
    game::Crossings _crossings{_view, _passing};
    float _freeTime = 0;  // game time when nobody was pushing against its side
};

}  // namespace game
