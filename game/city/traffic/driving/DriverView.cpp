#include "game/city/traffic/driving/DriverView.h"

#include <algorithm>
#include <cmath>

#include "engine/base/Geometry.h"
#include "engine/physics/Physics.h"
#include "engine/scene/Layers.h"
#include "engine/scene/Transform.h"
#include "game/city/traffic/ICarTrafficService.h"
#include "game/city/traffic/driving/CarState.h"
#include "game/units/IUnit.h"
#include "game/units/body/IUnitBody.h"
#include "game/vehicles/ICarAI.h"
#include "game/vehicles/IVehicle.h"
#include "game/vehicles/seats/IVehicleSeatSystem.h"

namespace game {
namespace driving {

float SpeedToStopWithin(float metres) { return std::sqrt(2 * Braking * std::max(metres, 0.0f)); }
float SpeedToFollow(float speed, float room) {
    return room > 0 ? std::sqrt(speed * speed + 2 * Braking * room) : std::max(speed + room, 0.0f);
}
float HalfWidthAcross(const IVehicle& car, Vector3 way) {
    const Vector2 along = Normalized(OnGround(way));
    return HalfBody.x * std::abs(Dot(OnGround(car.Forward()), along)) +
           HalfBody.y * std::abs(Dot(OnGround(car.Right()), along));
}
bool Stands(const IVehicle& car) {
    constexpr float RollsOut = 2.5f;  // m/s
    const float speed = car.Speed();
    return speed < StandingSpeed || (speed < RollsOut && !car.VehicleSeatSystem()->HasDriver());
}
bool WillDriveOn(const IVehicle& car) {
    const IVehicleSeatSystem& seats = *car.VehicleSeatSystem();
    return car.CanDrive() && car.IsCorrectRotation() && seats.HasDriver() && !seats.Driver()->IsPlayer();
}
bool IsLeft(const IVehicle& car) { return Stands(car) && !WillDriveOn(car); }
float RoomBeforeThings(Vector3 from, Vector3 way) {
    RayHit thing;
    return Physics::SphereCast(from + Vector3{0, HalfBody.x / 2, 0}, HalfBody.x, Normalized(way), Length(way),
                               MaskOf(Layer::Environment, Layer::Destroyable), {&thing, 1}, Triggers::Ignore) > 0
               ? thing.Distance
               : NoLimit;
}

Outline::Outline(const IVehicle& car)
    : Middle(OnGround(car.Position())),
      Forward(OnGround(car.Forward())),
      Right(OnGround(car.Right())),
      Half(HalfBody) {}
Outline::Outline(const IUnit& unit) : Middle(OnGround(unit.Body()->Position())), Half(SideOfTurn - OwnSide) {}
bool Outline::IsWithin(float metres, Vector2 point) const {
    const Vector2 way = point - Middle;
    const Vector2 beyond{std::abs(Dot(way, Right)) - Half.x, std::abs(Dot(way, Forward)) - Half.y};
    return SquaredLength({std::max(beyond.x, 0.0f), std::max(beyond.y, 0.0f)}) < metres * metres;
}

float Outline::SideFor(const IVehicle& car) const {
    constexpr float MostRoom = 0.3f;
    return OwnSide + std::min(std::abs(Dot(Forward, OnGround(car.Right()))), MostRoom);
}

}  // namespace driving

void DriverView::LookAlong(const IWayAhead& way, bool isTurn) {
    constexpr float NoseBeforeAnchor = 1.1f;  // m
    IsTurn = isTurn;
    for (int i = 0; i <= Reach; ++i) Way[static_cast<std::size_t>(i)] = way.PointAhead(static_cast<float>(i));
    Nose = Dot(State.RaycastAnchor->Position() - State.Position(), State.CurrentCar->Forward()) + NoseBeforeAnchor;
}
Vector3 DriverView::PointAt(float metres) const {
    const float at = std::clamp(metres, 0.0f, static_cast<float>(Reach) - 0.001f);
    const auto index = static_cast<std::size_t>(at);
    return Lerp(Way[index], Way[index + 1], at - static_cast<float>(index));
}
const std::vector<const IVehicle*>& DriverView::StandingCars(float within) {
    _standing.clear();
    const auto look = [&](const IVehicle* car) {
        const bool isNear = SquaredLength(car->Position() - State.Position()) < within * within;
        if (isNear && driving::Stands(*car) && car != State.CurrentCar) _standing.push_back(car);
    };
    for (ICarAI* ai : Cars.CarVehicles().Items()) look(ai->State().CurrentCar);
    for (const IVehicle* car : Cars.ParkedCars()) look(car);
    return _standing;
}

}  // namespace game
