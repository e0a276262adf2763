#pragma once
#include <array>
#include <functional>
#include <vector>

#include "engine/base/Vector.h"
#include "game/city/traffic/driving/SpeedLimit.h"

namespace game {
using namespace engine;

class ICarVehicleProvider;
class INpcProvider;
class IPlayerProvider;
class IUnit;
class IVehicle;
struct CarState;

/// Values shared by all drivers.
namespace driving {

constexpr float Braking = 4, HardBraking = 6.5f;  // m/s²: normally, and at most for a light
constexpr float Reaction = 0.25f;                 // s before he brakes
constexpr float StandingSpeed = 0.5f;             // m/s
constexpr float LongStand = 8;                    // s, after which something must be wrong
constexpr float PatienceWithPeople = 2.5f;        // s: some would stand in front of a car, or push it, for ever
constexpr float HoldingSpeed = 1.2f;              // m/s: a car that would have to go slower stops instead
constexpr float HurriedSpeed = 1.5f;              // m/s, past things in the way
constexpr float StartingSpeed = 3;                // m/s, soon reached by a stationary car
constexpr Vector2 HalfBody{0.95f, 2.45f};         // m, a car's half width and half length
constexpr float CarLength = 5;                    // m
constexpr float OwnSide = 1;                      // m from the path's middle to the car's own side
constexpr float SideOfLane = 1.5f;                // m from the path's middle: anyone nearer would be hit …
constexpr float SideOfTurn = 2.0f;                // … by a car that swings out
constexpr float RoomForCars = 2.2f;               // m, kept free behind them
constexpr float SameWay = 0.7f;                   // cosine of the angle between two cars that follow each other

float SpeedToStopWithin(float metres);
/// Keeps this much room behind the car ahead; if it is already too close, it falls back.
float SpeedToFollow(float speed, float room);
/// Metres from another car's middle to its side, as seen by a driver on this path: more if it is parked askew.
float HalfWidthAcross(const IVehicle& car, Vector3 way);
/// An empty car that still rolls slightly counts as stationary.
bool Stands(const IVehicle& car);
/// It isn't wrecked, and has a traffic driver at the wheel.
bool WillDriveOn(const IVehicle& car);
bool IsLeft(const IVehicle& car);  // stationary, and won't drive on
/// Metres until a car that drives this way hits a lamp, a wall or a tree. NoLimit: it gets there.
float RoomBeforeThings(Vector3 from, Vector3 way);

/// The ground covered by another car, or a person.
struct Outline {
    explicit Outline(const IVehicle& car);
    explicit Outline(const IUnit& unit);
    bool IsWithin(float metres, Vector2 point) const;
    /// The distance in metres that a car's middle must keep from it. A car waiting in a bend or between two lanes
    /// sticks out at the back, so its corners count and get extra room.
    float SideFor(const IVehicle& car) const;

    Vector2 Middle, Forward{0, 1}, Right{1, 0}, Half;
};

}  // namespace driving

/// The path ahead of a car.
class IWayAhead {
public:
    virtual ~IWayAhead() = default;
    virtual Vector3 PointAhead(float metres) const = 0;  // where the car's middle will be
    virtual float Astray() const = 0;                    // m from the path's middle
};
using WayPoints = std::function<Vector3(float)>;  // the point of a path at a distance in metres

/// What a driver sees: the path ahead, metre by metre, and everyone in the streets.
struct DriverView {
    static constexpr int Reach = 40;  // m

    DriverView(const CarState& state, INpcProvider& npcs, IPlayerProvider& player, ICarVehicleProvider& cars)
        : State(state), Npcs(npcs), Player(player), Cars(cars) {}
    void LookAlong(const IWayAhead& way, bool isTurn);
    Vector3 PointAt(float metres) const;
    const std::vector<const IVehicle*>& StandingCars(float within);  // m; valid until the next call

    const CarState& State;
    INpcProvider& Npcs;
    IPlayerProvider& Player;
    ICarVehicleProvider& Cars;
    std::array<Vector3, Reach + 1> Way{};  // metre by metre
    float Nose = 0;                        // m in front of the car's middle
    bool IsTurn = false;

private:
    std::vector<const IVehicle*> _standing;
};

}  // namespace game
