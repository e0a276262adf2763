/*
 * Steers a car while it is off the ground, by turning its nose towards its flight and pushing
 * against sideways drift. Ground contact and collisions leave time stamps, and the righting torque
 * fades in from them, so a car that has just jumped or been hit first moves freely. Both
 * corrections also grow with speed, which UpdatePhysics has to normalize before calling them.
 */
#include "game/vehicles/simulation/CarInAirControlModule.h"

#include <algorithm>
#include <glm/ext/quaternion_common.hpp>

#include "engine/base/Geometry.h"
#include "engine/base/Math.h"
#include "engine/loop/Clock.h"
#include "engine/physics/RigidBody.h"
#include "game/vehicles/simulation/VehicleController.h"

namespace game {
namespace {

constexpr float DotForMaxStabilization = 0.6f;
constexpr float PitchStabilizationFactor = 2, YawStabilizationFactor = 5, RollStabilizationFactor = 0.5f;
constexpr float FullSpeed = 30;  // m/s

// Rises from 0 to 1 over the duration: 1.5 s after the event with a duration of 3 s it is 0.5.
float ShareSince(float time, float duration) { return duration == 0 ? 0 : Clamp01((Clock::Time() - time) / duration); }

}  // namespace

DESCRIBE_DERIVED(CarInAirControlModule, VehicleModule, InAirTimeForFullForce, CollisionTimeForFullForce,
                 AddForceMultiplier, AddTorqueMultiplier, MaxAngle)

void CarInAirControlModule::Initialize(VehicleController* vehicle) {
    VehicleModule::Initialize(vehicle);
    _collisions.Add(vehicle->CollisionAction().Subscribe({this, &CarInAirControlModule::OnCollision}));
    // Lasting contact also renews the time stamp, so the torque stays off while the car scrapes
    // along something.
    _collisions.Add(vehicle->CollisionStayAction().Subscribe({this, &CarInAirControlModule::OnCollision}));
}
void CarInAirControlModule::Dispose() { _collisions.Clear(); }
void CarInAirControlModule::OnCollision(VehicleController*, const Contact&) { _lastCollisionTime = Clock::Time(); }

void CarInAirControlModule::UpdatePhysics(float) {
    if (Vehicle->VehicleIsGrounded()) {
        _lastGroundedTime = Clock::Time();
        return;
    }
    _speedNormalized = Clamp01(Vehicle->CurrentSpeed() / FullSpeed);
    Stabilize();
    StopSliding();
}

void CarInAirControlModule::Stabilize() {
    RigidBody& body = Vehicle->RB();
    const Quaternion rotation = body.Rotation(), toLocal = glm::inverse(rotation);
    Vector3 flight = body.Velocity();
    flight.y = std::max(flight.y, 0.0f);  // a falling car must not point down
    const Vector3 direction = toLocal * Normalized(flight), spin = toLocal * body.AngularVelocity();
    const Vector3 right = rotation * Vector3{1, 0, 0};
    // Subtracting the spin damps the rotation, so the car settles on the flight direction instead
    // of swinging past it.
    const Vector3 torque{-direction.y * PitchStabilizationFactor - spin.x,
                         direction.x * YawStabilizationFactor - spin.y, -right.y * RollStabilizationFactor - spin.z};
    // The first factor is 1 up to about 53 degrees between nose and flight and 0 from about 114
    // degrees, so a car flying backwards isn't swung round. One factor at 0 cancels the whole
    // torque.
    const float weight = Clamp01(direction.z + 1 - DotForMaxStabilization) *
                         ShareSince(_lastCollisionTime, CollisionTimeForFullForce) *
                         ShareSince(_lastGroundedTime, InAirTimeForFullForce) * _speedNormalized;
    body.AddTorque(rotation * torque * weight, ForceMode::Acceleration);
}

void CarInAirControlModule::StopSliding() {
    RigidBody& body = Vehicle->RB();
    const Quaternion rotation = body.Rotation();
    const auto level = [](Vector3 v) { return Normalized(Vector3{v.x, 0, v.z}); };
    const ICarControl* control = Vehicle->CarControl();
    // Beyond about 73 degrees between level heading and level movement the car is left alone, as
    // it is without a driver.
    if (control == nullptr || Dot(level(rotation * Vector3{0, 0, 1}), level(body.Velocity())) < 0.3f) return;
    const float angle = MaxAngle == 0 ? 0 : Vehicle->VelocityAngle() / MaxAngle;
    const float push = Clamp(-angle, -1.0f, 1.0f) * AddForceMultiplier * _speedNormalized;
    // This adds speed once per step regardless of mass, so the multipliers depend on the step
    // length.
    body.AddForce(rotation * Vector3{push, 0, 0}, ForceMode::VelocityChange);
    const float turn = control->Horizontal() * _speedNormalized * AddTorqueMultiplier * Clamp01(1 - angle);
    body.AddTorque(rotation * Vector3{0, turn, 0}, ForceMode::VelocityChange);
}

}  // namespace game
