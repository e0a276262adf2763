/*
 * Simulates a track as a belt with its own speed, which pulls the vehicle by the difference
 * between belt and ground. Each physics step first casts the rays and holds the vehicle up, then
 * works out the belt's speed from torques, brakes and steering, and last turns the slip into a
 * force. The torques and the steering angle stay in force until they are set again. The view step
 * turns the wheels and moves the cleats by the speeds that the last physics step left.
 */
#include "game/vehicles/simulation/TankTrack.h"

#include <cmath>

#include "engine/base/Geometry.h"
#include "engine/base/Math.h"
#include "engine/physics/Physics.h"
#include "engine/physics/RigidBody.h"
#include "engine/render/Renderer.h"
#include "engine/scene/SceneObject.h"
#include "game/vehicles/simulation/CarController.h"

namespace game {
namespace {

constexpr float PI2 = 6.2831855f;
constexpr float SlipLimit = 0.9f;  // m/s
constexpr float BeltFreedom = 2;   // m/s by which the belt may run faster than the ground
constexpr float BeltGrip = 0.5f;   // m/s by which it may and still grips; beyond, it pulls no harder
constexpr float DegreesPerTurn = 6.28f;

}  // namespace

DESCRIBE_DERIVED(TankTrack, GroundlessDriveReceiver, ApplyForcePoint, RayPoints, Wheels, TrackRenderer,
                 ChangeMaterialOffsetRatio, TrackWheelRadius, SteeringRpmDifferent, SuspensionStrength,
                 SuspensionDamping, ForwardFriction, SidewaysFriction, DampingRate, RayDistance, RaycastLayerMask,
                 RollFrictionBrakeTorque)

void TankTrack::OnCreated() {
    GroundlessDriveReceiver::OnCreated();
    _suspensionDistance = RayDistance;
    // Copied once, so a later change of TrackWheelRadius doesn't reach the speed calculations,
    // which use _radius.
    _radius = TrackWheelRadius;
    _carController = dynamic_cast<CarController*>(Vehicle.Get());
    if (TrackRenderer) _beltStart = TrackRenderer->GetTransform().LocalPosition();
}
void TankTrack::OnDisabled() {
    // A track that is enabled again starts with its belt at rest and without old torques.
    _rpm = _rpmWithSteering = 0;
    _currentBrakeTorque = _currentRollBrakeTorque = _currentMotorTorque = 0;
    _targetSpeed = _steerNormalized = 0;
}

void TankTrack::SetMotorTorque(float motorTorque, bool forceSetTorque) {
    // Without DriveReceiver or force, the call is ignored and the previous torque remains.
    if (DriveReceiver || forceSetTorque) _currentMotorTorque = motorTorque;
}
bool TankTrack::SetBrakeTorque(float brakeNormalized, float rollFrictionBrakeNormalized) {
    _currentBrakeTorque = MaxBrakeTorque * brakeNormalized;
    _currentRollBrakeTorque = RollFrictionBrakeTorque * rollFrictionBrakeNormalized;
    return true;
}

// ---- each physics step

void TankTrack::UpdatePhysics(bool, float deltaTime) {
    if (RB() == nullptr || !IsActiveAndEnabled()) return;
    // The order matters: Drive() needs _isGrounded from CheckGround(), and _targetSpeed and _spin
    // from UpdateSpeed().
    CheckGround();
    UpdateSpeed(deltaTime);
    Drive();
}

void TankTrack::CheckGround() {
    const Transform& transform = GetTransform();
    const Vector3 up = transform.Up();
    _hit.Point = _hit.Normal = Vector3{0};
    _hit.Other = nullptr;
    // One ray for each point, in order, because the loop below pairs hit i with RayPoints[i].
    for (const Vector3 point : RayPoints) _rays.AddRay(transform.ToWorld(point), -up, RayDistance, RaycastLayerMask);
    _rays.Schedule();
    const std::span<const RayHit> hits = _rays.Complete();
    int count = 0;
    for (std::size_t i = 0; i < hits.size(); ++i) {
        const RayHit& hit = hits[i];
        // PushUp() also applies the suspension force; a hit at the very end of the ray doesn't
        // count as ground.
        if (hit.Hit == nullptr || !PushUp(transform.ToWorld(RayPoints[i]), hit)) continue;
        _hit.Point += hit.Point;
        _hit.Normal += hit.Normal;
        _hit.Other = hit.Hit;
        ++count;
    }
    _isGrounded = count > 0;
    if (!_isGrounded) return;
    _hit.Point /= static_cast<float>(count);
    _hit.Normal /= static_cast<float>(count);
    _hitPoint = _hit.Point;
}

// Pushes with an acceleration, so mass doesn't matter, and each ray adds its own. With strength
// 10, a distance of 0.4 on a ray of 0.5 gives 2 m/s²; sinking at 0.1 m/s with damping 10 adds 1.
// Damping comes after the check, so a fast rise can turn the push into a pull.
bool TankTrack::PushUp(Vector3 origin, const RayHit& hit) const {
    float force = RayDistance > 0 ? SuspensionStrength * (1 - hit.Distance / RayDistance) : 0;
    if (force <= 0) return false;
    force -= RB()->VelocityAt(origin).y * SuspensionDamping;
    RB()->AddForceAt({0, force, 0}, origin, ForceMode::Acceleration);
    return true;
}

void TankTrack::UpdateSpeed(float deltaTime) {
    float steering = 0;
    if (!Approximately(_steerNormalized, 0) && _carController != nullptr && _carController->EngineIsOn()) {
        // Only the sign of SteerPercent counts. It flips when driving backwards, so that the
        // steering effect is mirrored too.
        const float side = Vehicle->VehicleDirection() < 0 ? -SteerPercent : SteerPercent;
        const float revs = Clamp01(_carController->EngineRPM() / _carController->MaxRPM());
        steering =
            std::copysign(_steerNormalized, _steerNormalized * side) * SteeringRpmDifferent * (0.5f + 0.5f * revs);
    }
    const float mass = RB()->Mass(), brake = _currentBrakeTorque + _currentRollBrakeTorque;
    // The torques are meant for steps of 0.02 s; a step of 0.01 s applies half of them.
    const float steps = deltaTime / 0.02f;
    _rpm += _currentMotorTorque / mass * steps;
    _rpm = MoveTowards(_rpm, 0, brake / mass * steps);  // braking never reverses its direction
    _rpm *= 1 - Clamp01(DampingRate * deltaTime);
    const float ahead = PI2 * _radius * _rpm / 60 - Vehicle->SpeedSigned();
    if (std::abs(ahead) > BeltFreedom) {
        // Drags the belt towards the vehicle's speed, from either side. With friction 10, a belt 7
        // m/s ahead loses 10 * (7 - 2) / 10 = 5 revolutions per minute, and from 12 m/s on the
        // full 10.
        _rpm -= std::copysign(ForwardFriction * Clamp01((std::abs(ahead) - BeltFreedom) / 10), ahead);
    }
    // Near 0, SpeedSigned() may have the wrong sign, and the tank would never reverse.
    const float slip = PI2 * _radius * _rpm / 60 - Dot(RB()->Velocity(), GetTransform().Forward());
    // The part of the slip beyond the grip: 2 m/s of slip leaves 1.5, and 0.3 leaves 0.
    _spin = slip - Clamp(slip, -BeltGrip, BeltGrip);
    // Steering is added to the result only; kept in _rpm, it would pile up from step to step.
    _rpmWithSteering = steering + _rpm;
    _targetSpeed = PI2 * _radius * _rpmWithSteering / 60;
}

void TankTrack::Drive() {
    const Transform& transform = GetTransform();
    _hit.Forward = transform.Forward();
    _hit.Sideways = transform.Right();
    if (!_isGrounded) {
        // In the air there is no slip, so HasForwardSlip() and HasSideSlip() return false.
        _currentForwardSlip = _currentSidewaysSlip = _hit.ForwardSlip = _hit.SidewaysSlip = 0;
        return;
    }
    const Vector3 place = transform.ToWorld(ApplyForcePoint);
    const Vector3 speed = transform.DirectionToLocal(RB()->VelocityAt(place));
    // The reported slip includes the spin, but the force below leaves it out: a slip of 2 with a
    // spin of 1.5 pulls with 0.5 * 10 = 5 m/s².
    _currentForwardSlip = _hit.ForwardSlip = _targetSpeed - speed.z;
    _currentSidewaysSlip = _hit.SidewaysSlip = -speed.x;
    RB()->AddForceAt(_hit.Forward * ((_currentForwardSlip - _spin) * ForwardFriction) +
                         _hit.Sideways * (_currentSidewaysSlip * SidewaysFriction),
                     place, ForceMode::Acceleration);
}

bool TankTrack::HasForwardSlip() const { return std::abs(_hit.ForwardSlip) > SlipLimit; }
bool TankTrack::HasSideSlip() const { return std::abs(_hit.SidewaysSlip) > SlipLimit; }

// ---- visible parts

void TankTrack::UpdateView(float deltaTime) {
    if (Vehicle->LODLevel() > 0 || !TrackRenderer || !TrackRenderer->IsVisible()) return;
    // DeltaAngle() keeps the angle within half a turn of 0, so it doesn't lose precision by
    // growing.
    _currentRotateAngle = DeltaAngle(0, _currentRotateAngle + _rpmWithSteering * deltaTime * DegreesPerTurn);
    for (const Ref<Transform>& wheel : Wheels) {
        if (wheel) wheel->SetLocalRotation(AngleAxis(_currentRotateAngle, {1, 0, 0}));
    }
    RunBelt(deltaTime);
}

/// All cleats look alike, so after moving on by one cleat, the belt jumps back.
void TankTrack::RunBelt(float deltaTime) {
    // Also guards the division below.
    if (ChangeMaterialOffsetRatio <= 0) return;
    // At 3 m/s, 2 cleats per metre and 0.1 s, an offset of 0 becomes -0.6 and wraps to 0.4, which
    // places the cleats 0.2 m ahead of their start.
    _beltOffset = Repeat(_beltOffset - _targetSpeed * ChangeMaterialOffsetRatio * deltaTime, 1);
    TrackRenderer->GetTransform().SetLocalPosition(_beltStart + Vector3{0, 0, _beltOffset / ChangeMaterialOffsetRatio});
}

}  // namespace game
