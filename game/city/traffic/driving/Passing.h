#pragma once
#include <functional>
#include <vector>

#include "game/city/traffic/driving/CarState.h"
#include "game/city/traffic/driving/DriverView.h"

namespace game {

struct RoadContext;

/// How a driver gets past those who are in his way.
class Passing {
public:
    explicit Passing(DriverView& view) : _view(view) {}

    /// From that place on the way to its end. None is needed, or nothing is free beside who stands there: `Aside` is 0.
    Detour DetourOn(const WayPoints& way, float place, float end);

    /// Past whoever is in the way of one that is in a hurry: the least swerve, m to the right, that leaves room for all
    /// and that it may take; and how quick it may be. The car of who is chased counts unless it rams.
    struct Passage {
        float Aside = 0, Speed = driving::NoLimit;
        float Room = driving::NoLimit;  // m before the first that was in the way
    };
    Passage PastOthers(Vector3 way, const IUnit& quarry, bool rams, float lastAside,
                       const std::function<bool(float)>& isFree);

    /// Whether it could drive over to that lane of its road now: those behind there needn't brake hard, and if the one
    /// ahead stops, there is still the way that it takes to be straight again.
    bool HasRoomIn(const RoadContext& lane) const;
    /// Whether nobody is or comes so many metres to the right of this place, for as long as it takes to pass a car.
    bool IsFreeBeside(Vector3 place, Vector3 way, float aside) const;
    /// Metres of that way to where somebody needs it who comes towards it and just then passes something; NoLimit:
    /// nobody does.
    float RoomToPasser(const CarState& other, const WayPoints& way, float end) const;

private:
    struct Obstacle {
        float Aside, HalfWidth;  // m, when the car gets there
        float Room, Speed;       // m before it, m/s along the way
        bool IsBeside, IsAhead;  // its body is beside the car's; its middle is farther on
        bool Chases;             // somebody, too

        bool IsInWay(float aside) const;
    };
    void FindObstacles(Vector3 way, float speed, const IUnit& quarry, const IVehicle* quarrysCar);
    /// The least swerve that is free; false: there is none.
    bool FindSwerve(float lastAside, const std::function<bool(float)>& isFree, float& aside) const;
    float SpeedFor(const Obstacle& obstacle, float speed, bool hasPassage, float aside) const;
    float SpeedBefore(const IVehicle& car) const;

    DriverView& _view;
    std::vector<Obstacle> _obstacles;  // of one look: kept for the next
};

}  // namespace game
