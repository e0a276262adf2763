#pragma once
#include <array>
#include <functional>
#include <limits>
#include <vector>

#include "engine/base/Vector.h"

namespace game {
using namespace engine;

class ICarVehicleProvider;
class INpcProvider;
class IPlayerProvider;
class IUnit;
class IVehicle;
struct CarState;

/// What every driver reckons with.
namespace driving {

constexpr float NoLimit = std::numeric_limits<float>::infinity();
constexpr float Braking = 4, HardBraking = 6.5f;  // m/s²: as usual, and as hard as anybody brakes for a light
constexpr float Reaction = 0.25f;                 // s until he brakes
constexpr float StandingSpeed = 0.5f;             // m/s
constexpr float LongStand = 8;                    // s after which something must be wrong
constexpr float HoldingSpeed = 1.2f;              // m/s: below it a car rather stands
constexpr float HurriedSpeed = 1.5f;              // m/s, past what stands in the way
constexpr float StartingSpeed = 3;                // m/s, that one who stands will soon have
constexpr Vector2 HalfBody{0.95f, 2.45f};         // m, of a car: across and along it
constexpr float CarLength = 5;                    // m
constexpr float OwnSide = 1;                      // m from the way's middle to what this car would touch
constexpr float SideOfLane = 1.5f;                // m from the way's middle: nearer, somebody would be touched …
constexpr float SideOfTurn = 2.0f;                // … by a car that swings out
constexpr float RoomForCars = 2.2f;               // m, kept free behind them
constexpr float SameWay = 0.7f;                   // cosine of the angle between two cars that follow each other

float SpeedToStopWithin(float metres);
/// With that much room before it; too near already, it falls back.
float SpeedToFollow(float speed, float room);
/// Metres from another car's middle to its side, as one sees it who takes that way: more when it stands askew.
float HalfWidthAcross(const IVehicle& car, Vector3 way);
/// With nobody in it a car that still rolls a little stays about where it is.
bool Stands(const IVehicle& car);
/// It is no wreck, and one of the traffic sits at the wheel.
bool WillDriveOn(const IVehicle& car);
bool IsLeft(const IVehicle& car);  // stands, and won't drive on

/// What another car, or somebody, covers of the ground.
struct Outline {
    explicit Outline(const IVehicle& car);
    explicit Outline(const IUnit& unit);
    bool IsWithin(float metres, Vector2 point) const;
    /// Metres that a car keeps its middle away from it. The tail of one that waits in a bend, or between two lanes,
    /// sticks out: its corners count, and get some room.
    float SideFor(const IVehicle& car) const;

    Vector2 Middle, Forward{0, 1}, Right{1, 0}, Half;
};

}  // namespace driving

/// The way that a car is about to take.
class IWayAhead {
public:
    virtual ~IWayAhead() = default;
    virtual Vector3 PointAhead(float metres) const = 0;  // where the car's middle will be
    virtual float Astray() const = 0;                    // m from the way's middle
};
using WayPoints = std::function<Vector3(float)>;  // where a way is after so many metres

/// What a driver has before him: the way that he is about to take, metre by metre, and all who are in the streets.
struct DriverView {
    static constexpr int Reach = 40;  // m

    DriverView(const CarState& state, INpcProvider& npcs, IPlayerProvider& player, ICarVehicleProvider& cars)
        : State(state), Npcs(npcs), Player(player), Cars(cars) {}
    void LookAlong(const IWayAhead& way, bool isTurn);
    Vector3 PointAt(float metres) const;
    const std::vector<const IVehicle*>& StandingCars(float within);  // m; until it is asked again

    const CarState& State;
    INpcProvider& Npcs;
    IPlayerProvider& Player;
    ICarVehicleProvider& Cars;
    std::array<Vector3, Reach + 1> Way{};  // metre by metre
    float Nose = 0;                        // m before the car's middle
    bool IsTurn = false;

private:
    std::vector<const IVehicle*> _standing;
};

}  // namespace game
