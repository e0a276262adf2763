#pragma once
#include <functional>
#include <vector>

#include "game/city/traffic/driving/CarState.h"
#include "game/city/traffic/driving/DriverView.h"

namespace game {

class Course;
struct RoadContext;

/// How a driver gets past things in his way.
class Passing {
public:
    explicit Passing(DriverView& view) : _view(view) {}

    /// From this place on the path to its end. `Aside` is 0 if none is needed, or if there is no free way round.
    Detour DetourOn(const WayPoints& way, float place, float end);

    /// For a car in a hurry: the smallest swerve, m to the right, that it is allowed and that clears everything in its
    /// way; and how fast it may go. The chased car counts too, unless it is to be rammed.
    struct Passage {
        float Aside = 0;
        float Room = driving::NoLimit;  // m to the first obstacle
        SpeedLimit Limit;
    };
    Passage PastOthers(Vector3 way, const IUnit& quarry, bool rams, float lastAside,
                       const std::function<bool(float)>& isFree);
    /// The speed from which a car in a hurry can still stop for whoever is, or will be, on its course.
    SpeedLimit SpeedOn(const Course& course, const IUnit& quarry) const;

    /// Whether it could now move to that lane of its road: nobody behind must have to brake hard, and if the car ahead
    /// stops, there must be enough room to get straight again.
    bool HasRoomIn(const RoadContext& lane) const;
    /// Whether this place, this many metres to the right, is free and stays so for as long as it takes to pass a car.
    bool IsFreeBeside(Vector3 place, Vector3 way, float aside) const;
    /// Metres along this path to where an oncoming car needs it while passing something; NoLimit: none does.
    float RoomToPasser(const CarState& other, const WayPoints& way, float end) const;

private:
    struct Obstacle {
        float Aside, HalfWidth;  // m, by the time the car gets there
        float Room, Speed;       // m in front of it, m/s along the path
        bool IsBeside, IsAhead;  // its body is beside the car's; its middle is further ahead
        bool Chases;             // it is also in a chase

        bool IsInWay(float aside) const;
    };
    void FindObstacles(Vector3 way, float speed, const IUnit& quarry, const IVehicle* quarrysCar);
    /// The smallest free swerve; false: there is none.
    bool FindSwerve(float lastAside, const std::function<bool(float)>& isFree, float& aside) const;
    float SpeedFor(const Obstacle& obstacle, float speed, bool hasPassage, float aside) const;
    float SpeedBefore(const IVehicle& car) const;

    DriverView& _view;
    std::vector<Obstacle> _obstacles;  // of the latest look; reused for the next one
};

}  // namespace game
