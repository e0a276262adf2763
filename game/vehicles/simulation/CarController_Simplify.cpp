/*
 * Moves a car cheaply by holding its body over the ground with a spring and writing its velocity,
 * turn and pose directly. UpdatePhysics copies the body's pose into _position and _rotation, the
 * later steps change those copies, and MoveToPose hands them back to the body. The ground probe
 * decides whether the car drives or tries to get back on its wheels. OnStart has to derive sizes,
 * top speeds and torque before a physics step does anything. Contacts with fully simulated cars
 * start a timer that weakens the control over speed and spin.
 */
#include "game/vehicles/simulation/CarController_Simplify.h"

#include <algorithm>
#include <cmath>
#include <limits>

#include "engine/base/Geometry.h"
#include "engine/base/Math.h"
#include "engine/loop/Clock.h"
#include "engine/physics/Collider.h"
#include "engine/physics/Contact.h"
#include "engine/physics/Physics.h"
#include "engine/physics/RigidBody.h"
#include "engine/scene/SceneObject.h"
#include "game/vehicles/simulation/CarController.h"
#include "game/vehicles/simulation/Wheel.h"

namespace game {
namespace {

constexpr float Pi2 = 6.2831853f;
// The spring was tuned for roads at this height, so it always assumes this height, whatever the real one.
constexpr float RoadHeight = 3.42f;

}  // namespace

DESCRIBE(CarController_Simplify, HeightStabilizationForce, HeightOffset, Damping, RotationStabilizationForce,
         MaxAngleSteeringWheels, LostControlTime, SleepTime, AccelerationTorqueMultiplier, BrakeTorqueMultiplier,
         RotateAngleMultiplier, LostControlCollisionLayers, GroundMask, GroundIntervalCheckForLods)

void CarController_Simplify::OnCreated() { _car = Object().Get<CarController>(); }

void CarController_Simplify::OnStart() {
    float heights = 0, radii = 0;
    for (const Ref<VehicleDriveReceiver>& receiver : _car->DriveReceivers) {
        const float height = receiver->GetTransform().LocalPosition().y;
        heights += height;
        if (auto* wheel = dynamic_cast<Wheel*>(receiver.Get())) {
            radii += wheel->Radius();
            (wheel->IsSteeringWheel() ? _steeringWheels : _notSteeringWheels).emplace_back(wheel);
        } else {
            radii += height;
        }
    }
    const auto count = static_cast<float>(_car->DriveReceivers.size());
    // Without receivers the averages would divide by zero; _isInitialized stays false, so
    // UpdatePhysics does nothing for such a car.
    if (count == 0) return;
    const float radius = radii / count, height = heights / count;
    _upWheelsHeight = height + radius;
    _downWheelsHeight = height - radius;
    _avgReceiversRadius = radius;
    // With an average height of 0.4 m and radius of 0.35 m, the probe starts at 0.75 m and is 0.77
    // + 0.25 = 1.02 m long, so it ends 0.27 m below the origin.
    _checkGroundDistance = 2 * radius * 1.1f + HeightOffset;

    const GearboxConfig& gears = _car->Gearbox;
    if (!gears.GearsRatio.empty()) {
        // Wheel circumference times wheel turns per second in the last gear, less a tenth: radius
        // 0.35 m, 6000 rpm and ratios 0.8 and 4 give about 62 m/s. Without gears the top speeds
        // stay 0.
        _maxSpeed = radius * Pi2 * 0.9f * _car->MaxRPM() / (gears.GearsRatio.back() * 60 * gears.MainRatio);
    }
    _maxReverceSpeed = _maxSpeed / 5;
    _torque = radius * gears.MainRatio * _car->Engine.MaxMotorTorque / _car->RB().Mass();
    _isInitialized = true;
}

void CarController_Simplify::OnEnabled() {
    _car->UpdateProperties();
    // Starting from the present speed lets a moving car carry on without a jolt when this
    // component takes over.
    _targetSpeed = _car->SpeedSigned();
    _lastActiveTime = Clock::Time();
    _lastGroundCheckTime = std::numeric_limits<float>::lowest();
    for (const Ref<VehicleDriveReceiver>& receiver : _car->DriveReceivers) {
        if (!receiver || !receiver->View || receiver->IsDead()) continue;
        if (receiver->View->IsBelow(receiver->GetTransform())) receiver->View->SetLocalPosition(Vector3{0});
    }
}

// ---- visible parts

void CarController_Simplify::UpdateView(float deltaTime) {
    const ICarControl* control = _car->CarControl();
    if (_car->LODLevel() > 1 || _car->RB().IsSleeping() || control == nullptr) return;
    if (!_car->EngineIsOn() && control->Acceleration() > 0.1f) _car->StartEngine();
    if (_car->EngineIsOn()) {
        _car->SetEngineRPM(Lerp(_car->MinRPM(), _car->MaxRPM() * 0.5f, _car->CurrentSpeed() / 10));
    }
    _steeringWheelsAngle = Lerp(_steeringWheelsAngle, control->Horizontal() * MaxAngleSteeringWheels, deltaTime * 10);
    Quaternion spin{1, 0, 0, 0};
    if (_car->LODLevel() == 0) {
        _wheelRotateAngle =
            DeltaAngle(0, _wheelRotateAngle + deltaTime * _avgReceiversRadius * Pi2 * _car->SpeedSigned() * 60);
        spin = AngleAxis(_wheelRotateAngle, {1, 0, 0});
        for (const Ref<Wheel>& wheel : _notSteeringWheels) {
            if (wheel && wheel->View && !wheel->IsDead()) wheel->View->SetLocalRotation(spin);
        }
    }
    for (const Ref<Wheel>& wheel : _steeringWheels) {
        if (!wheel || !wheel->View || wheel->IsDead()) continue;
        // The spin about the axle has to apply before the steering, or a steered wheel would
        // tumble about the car's sideways axis. At level 1 spin is still the identity, so these
        // wheels steer without rolling.
        wheel->View->SetLocalRotation(AngleAxis(_steeringWheelsAngle * wheel->SteerPercent, {0, 1, 0}) * spin);
    }
}

// ---- each physics step

void CarController_Simplify::UpdatePhysics(float deltaTime) {
    if (!_isInitialized) return;
    // This runs before the sleep check so that the lamp timer also goes on for a sleeping car.
    FeelBrakes(deltaTime);
    if (CheckSleep()) return;
    RigidBody& body = _car->RB();
    if (body.IsKinematic()) return;  // other code is moving it
    _position = body.Position();
    _rotation = body.Rotation();
    CheckGround();
    _lostControlTimer = std::max(_lostControlTimer - deltaTime, 0.0f);
    // Falls from 1 just after a hit to 0, and later steps blend with it: half a second into a
    // LostControlTime of 1 s it is 0.5.
    _lostControlNormalize = LostControlTime > 0 ? Clamp01(_lostControlTimer / LostControlTime) : 0;
    HoldHeight();
    if (!_car->VehicleIsGrounded()) {
        _car->UpdateProperties();  // otherwise it would keep the speed it had on the ground
        GetBackOnWheels(deltaTime);
        return;
    }
    _lyingTime = 0;
    Level(deltaTime);
    Accelerate(deltaTime);
    Turn(deltaTime);
    MoveToPose();
}

bool CarController_Simplify::CheckSleep() {
    RigidBody& body = _car->RB();
    const ICarControl* control = _car->CarControl();
    const bool hasInput = control != nullptr && !Approximately(control->Acceleration() + control->BrakeReverse(), 0);
    if (!hasInput && body.IsSleeping()) return _wasSleepingInPreviousUpdate = true;
    // The limit is 0.1 m/s, squared. The car has to stay within it without pedal input for
    // SleepTime, because a step that gets past this block restarts the wait.
    if (!hasInput && !_wasSleepingInPreviousUpdate && SquaredLength(body.Velocity()) <= 0.01f) {
        if (Clock::Time() - _lastActiveTime >= SleepTime) {
            body.SetVelocity(Vector3{0});
            body.SetAngularVelocity(Vector3{0});
            body.Sleep();
        }
        return _wasSleepingInPreviousUpdate = body.IsSleeping();
    }
    _lastActiveTime = Clock::Time();
    // Pedal input wakes a sleeping body; one that something else woke gets a fresh SleepTime
    // before it may sleep again.
    if (_wasSleepingInPreviousUpdate) body.Wake();
    _wasSleepingInPreviousUpdate = body.IsSleeping();
    return _wasSleepingInPreviousUpdate && !hasInput;
}

void CarController_Simplify::CheckGround() {
    if (GroundIntervalCheckForLods.empty()) return;
    const std::size_t level =
        std::min(static_cast<std::size_t>(std::max(_car->LODLevel(), 0)), GroundIntervalCheckForLods.size() - 1);
    if (Clock::Time() - _lastGroundCheckTime < GroundIntervalCheckForLods[level]) return;
    _lastGroundCheckTime = Clock::Time();
    const Vector3 up = _rotation * Vector3{0, 1, 0};
    RayHit hit;
    // The probe follows the car's own up axis, so a car on its side or roof looks away from the
    // road, normally finds nothing and goes on to GetBackOnWheels.
    if (Physics::Raycast(_position + up * _upWheelsHeight, -up, _checkGroundDistance, GroundMask, {&hit, 1},
                         Triggers::Ignore) > 0) {
        constexpr float Steepest = 0.85f;  // vertical part of a normal; kerb edges are steeper and are ignored
        _groundHeight = hit.Point.y;
        _groundNormal = hit.Normal.y > Steepest ? hit.Normal : Vector3{0, 1, 0};
    } else {
        // This makes the height in HoldHeight enormous, so the car can't count as grounded.
        _groundHeight = std::numeric_limits<float>::lowest();
        _groundNormal = {0, 1, 0};
    }
}

void CarController_Simplify::HoldHeight() {
    RigidBody& body = _car->RB();
    const float rideHeight = RoadHeight - _downWheelsHeight + HeightOffset;
    // RoadHeight is in both heights and cancels out in the grounded test, which asks whether the
    // origin is at most HeightOffset - _downWheelsHeight above the ground. It still scales the
    // spring.
    const float height = _position.y - _groundHeight + RoadHeight;
    _car->SetVehicleIsGrounded(height <= rideHeight);
    if (!_car->VehicleIsGrounded()) return;
    // With _downWheelsHeight 0.05 and the defaults, rideHeight is 3.62; an origin 0.1 m above the
    // ground gives 150 * (1 - 3.52 / 3.62), about 4.1 m/s² upwards, before damping.
    const float lift = HeightStabilizationForce * (1 - height / rideHeight) - body.Velocity().y * Damping;
    body.AddForce({0, lift, 0}, ForceMode::Acceleration);
}

void CarController_Simplify::Level(float deltaTime) {
    RigidBody& body = _car->RB();
    const Vector3 right = _rotation * Vector3{1, 0, 0};
    // Pitch and roll come from the ground and yaw from the car, so levelling doesn't change its
    // heading.
    const Vector3 slope = ToEuler(LookRotation(Cross(right, _groundNormal), _groundNormal));
    const Quaternion target = FromEuler({slope.x, ToEuler(_rotation).y, slope.z});
    const float share = deltaTime * RotationStabilizationForce;
    _rotation = Slerp(_rotation, target, share);
    const Vector3 spin = body.AngularVelocity();
    if (spin != Vector3{0}) {
        body.SetAngularVelocity(Lerp(spin, Vector3{0}, share * (1 - _lostControlNormalize)));
    }
}

/// Otherwise a driver whose car lies on its side or roof would stay there while the player watches, with the whole
/// street blocked behind him. Wrecks and empty cars stay as they are.
void CarController_Simplify::GetBackOnWheels(float deltaTime) {
    constexpr float Upright = 0.95f, Tilted = 0.8f;  // of its up axis
    constexpr float Resting = 1, Patience = 3;       // m/s, s
    constexpr float Rate = 2.5f, Clearance = 0.9f;   // 1/s, m above the ground: half its width
    RigidBody& body = _car->RB();
    const float up = (_rotation * Vector3{0, 1, 0}).y;
    // Two thresholds keep the righting from stopping halfway: it starts below 0.8, a tilt of about
    // 37 degrees, and goes on until 0.95, about 18 degrees. The speed limit applies while waiting.
    const bool isRising = _lyingTime >= Patience;
    if (!_car->EngineIsOn() || up >= (isRising ? Upright : Tilted) ||
        (!isRising && Length(body.Velocity()) > Resting)) {
        _lyingTime = 0;
        return;
    }
    _lyingTime += deltaTime;
    RayHit ground;
    // Unlike the probe in CheckGround, this ray points straight down in the world, whatever the
    // car's attitude. If it finds no ground, _lyingTime is kept and the next step tries again.
    if (!isRising || Physics::Raycast(_position + Vector3{0, 1, 0}, {0, -1, 0}, 3, GroundMask, {&ground, 1},
                                      Triggers::Ignore) == 0) {
        return;
    }
    const float share = Clamp01(Rate * deltaTime);
    _rotation = Slerp(_rotation, AngleAxis(ToEuler(_rotation).y, {0, 1, 0}), share);
    _position.y = Lerp(_position.y, ground.Point.y + Clearance, share);
    body.SetVelocity(Vector3{0});
    body.SetAngularVelocity(Vector3{0});
    MoveToPose();
}

float CarController_Simplify::WantedSpeed() const {
    const ICarControl* control = _car->CarControl();
    const float input = control == nullptr ? 0 : control->Acceleration() - control->BrakeReverse();
    return input >= 0 ? _maxSpeed * input : _maxReverceSpeed * input;
}

/// Decides when the brake lamps are lit: this model has no brake pedal, but drivers behind should see them.
void CarController_Simplify::FeelBrakes(float deltaTime) {
    constexpr float Slowing = 1.5f, Standing = 0.5f, LeastTime = 0.3f;  // m/s, m/s, s
    const float speed = _car->SpeedSigned(), goal = WantedSpeed();
    // At 10 m/s a goal of 8 lights the lamps and a goal of 9 doesn't, so small corrections don't
    // show. LeastTime prevents flicker when the goal wavers.
    const bool brakes = speed > Slowing ? goal < speed - Slowing : std::abs(speed) < Standing && goal <= 0;
    _brakeLampTimer = _car->EngineIsOn() && brakes ? LeastTime : std::max(_brakeLampTimer - deltaTime, 0.0f);
}

bool CarController_Simplify::IsReversing() const {
    constexpr float Backwards = -0.3f;  // m/s
    return _car->EngineIsOn() && _car->SpeedSigned() < Backwards;
}

void CarController_Simplify::Accelerate(float deltaTime) {
    const float goal = WantedSpeed();
    const bool isSlower = goal * _targetSpeed < 0 || std::abs(goal) < std::abs(_targetSpeed);
    float rate = isSlower ? BrakeTorqueMultiplier : AccelerationTorqueMultiplier;
    // A car whose driver jumped out at speed keeps rolling.
    constexpr float RollingSpeed = 12, RollingResistance = 0.35f;  // m/s, share of the brakes
    if (!_car->EngineIsOn() && _car->CurrentSpeed() > RollingSpeed) rate *= RollingResistance;
    // A car held up by an obstacle loses its stored target speed here, so it doesn't leap off when
    // the way is free.
    _targetSpeed = Clamp(_targetSpeed, -_car->CurrentSpeed(), _car->CurrentSpeed());
    _targetSpeed = Lerp(_targetSpeed, goal, _torque * rate * deltaTime);

    RigidBody& body = _car->RB();
    const Vector3 velocity = body.Velocity();
    const Vector3 sliding = velocity * std::cos(_car->VelocityAngle() / 90);
    const Vector3 wanted = Lerp(_rotation * Vector3{0, 0, _targetSpeed}, sliding, _lostControlNormalize);
    // In a 0.02 s step the velocity moves a fifth of the way to the wanted one, but a fiftieth
    // right after a hit, so the push from the impact carries on.
    const float share = deltaTime * (10 - 9 * _lostControlNormalize);
    body.SetVelocity({Lerp(velocity.x, wanted.x, share), velocity.y, Lerp(velocity.z, wanted.z, share)});
    if (_lostControlNormalize > 0) ResistWithTyres(deltaTime);
    _car->UpdateProperties();
}

/// Pushing the car means overcoming its tyres: sideways always, and lengthways only the handbrake of an empty car.
void CarController_Simplify::ResistWithTyres(float deltaTime) {
    constexpr float Sideways = 4.5f, HandBrake = 4;  // m/s²
    RigidBody& body = _car->RB();
    const auto slow = [&](Vector3 axis, float grip) {
        // The loss can't exceed the speed itself, so friction stops a slide without reversing it.
        // At full effect a 0.02 s step takes up to 0.09 m/s sideways: 2 becomes 1.91 and 0.05
        // becomes 0.
        const float speed = Dot(body.Velocity(), axis), most = grip * _lostControlNormalize * deltaTime;
        body.SetVelocity(body.Velocity() - axis * Clamp(speed, -most, most));
    };
    slow(_rotation * Vector3{1, 0, 0}, Sideways);
    if (!_car->EngineIsOn()) slow(_rotation * Vector3{0, 0, 1}, HandBrake);
}

// Turns about the inner rear wheel.
void CarController_Simplify::Turn(float deltaTime) {
    const float steering = _car->CarControl() == nullptr ? 0 : _car->CarControl()->Horizontal();
    if (Approximately(steering, 0)) return;
    Vector3 pivot = _position;
    for (const Ref<Wheel>& wheel : _notSteeringWheels) {
        if (!wheel) continue;
        const Vector3 place = wheel->GetTransform().LocalPosition();
        // Positive steering and positive x both mean right. Without a wheel on the inner side the
        // car turns about its own position.
        if (steering * place.x > 0) pivot = _position + _rotation * place;
    }
    // Turning grows with speed up to 10 m/s, so a standing car doesn't turn on the spot: 5 m/s at
    // full steer gives 0.5 * 0.02 * 120 = 1.2 degrees in a 0.02 s step.
    float angle = Clamp(_car->CurrentSpeed() / 10, -1.0f, 1.0f) * steering * deltaTime * RotateAngleMultiplier;
    if (_car->VehicleDirection() < 0) angle = -angle;
    _position = pivot + AngleAxis(angle, {0, 1, 0}) * (_position - pivot);
    _rotation = _rotation * AngleAxis(angle, {0, 1, 0});
}

void CarController_Simplify::MoveToPose() {
    RigidBody& body = _car->RB();
    if (Angle(body.Rotation(), _rotation) > 0.001f) body.RotateTo(_rotation);
    // On steps without a turn _position is still the body's own, so its velocity alone carries it.
    if (!IsSamePlace(body.Position(), _position)) body.MoveTo(_position);
}

// ---- hits

void CarController_Simplify::OnContactStarted(const Contact& collision) {
    if (!IsActiveAndEnabled() || collision.OtherBody == nullptr) return;
    if ((LostControlCollisionLayers & 1u << collision.Other->Object().Layer()) == 0) return;
    const auto* other = collision.OtherBody->Object().Get<CarController>();
    if (other != nullptr && !other->IsSimplify()) LostControl();
}
void CarController_Simplify::OnContactStays(const Contact& collision) {
    constexpr float Pushed = 1;  // m/s; slower cars that only rest against another drive off again
    // Contact here prolongs a slide that has already begun; it can't start one between cars that
    // merely touch.
    if ((LostControlCollisionLayers & 1u << collision.Other->Object().Layer()) != 0 && InLostControl() &&
        _car->CurrentSpeed() > Pushed) {
        LostControl();
    }
}

}  // namespace game
