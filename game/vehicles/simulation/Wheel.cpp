#include "game/vehicles/simulation/Wheel.h"

#include <algorithm>
#include <cmath>

#include "engine/base/Geometry.h"
#include "engine/base/Log.h"
#include "engine/base/Math.h"
#include "engine/loop/Waits.h"
#include "engine/physics/MeshCollider.h"
#include "engine/physics/RigidBody.h"
#include "engine/physics/SphereCollider.h"
#include "engine/scene/SceneObject.h"
#include "game/vehicles/simulation/VehicleController.h"

namespace game {
namespace {

constexpr float TemperatureChangeSpeed = 0.1f;  // 1/s
constexpr float BrakeSpeed = 2;                 // 1/s
constexpr float DegreesPerTurn = 6.28f;         // per second, for each revolution per minute

}  // namespace

DESCRIBE_DERIVED(Wheel, GroundlessDriveReceiver, RollFrictionBrakeTorque, HandBrakeWheel, WheelHub,
                 MaxVisualDamageAngle, ABS, AntiRollBar, AntiRollWheel, MaxSuspensionWheelAngle, DependentSuspension)

void Wheel::OnCreated() {
    GroundlessDriveReceiver::OnCreated();
    if (!Vehicle) {
        Log::Error("[Wheel] Parents without CarController");
        return Destroy();
    }
    _wheelCollider = Object().Get<engine::WheelCollider>();
    _suspensionDistance = _wheelCollider->SuspensionDistance;
    _radius = _wheelCollider->Radius;
    if (View && CarriesView() && !View->IsBelow(GetTransform())) MountView();
    if (View) {
        for (int i = 0; i < View->ChildCount(); ++i) {
            _viewChilds.emplace_back(View->Child(i), View->Child(i)->LocalRotation());
        }
        _initialParent = View->Parent();
    }
    SetCurrentGroundConfig(GroundDetection::GetDefaultGroundConfig());
    Vehicle->AfterResetVehicleAction().Add({this, &Wheel::OnVehicleReset});
}

/// Attaches the wheel shown on the car's body here, so that it turns and springs.
void Wheel::MountView() {
    Transform& look = *View;
    View = &SceneObject::Create("View", &GetTransform())->GetTransform();
    look.SetParent(View.Get());
    look.SetLocalPose(Vector3{0}, {1, 0, 0, 0});
}

void Wheel::OnEnabled() {
    if (_wheelCollider == nullptr) return;
    _wheelCollider->SetEnabled(true);
    if (RB() != nullptr) {  // it is already rolling
        const float along = Dot(RB()->Velocity(), GetTransform().Forward());
        _wheelCollider->SetRpm(along / (2 * Pi * _radius) * 60);
    }
    ConfigureAsync().Forget();
}
void Wheel::OnDisabled() {
    _enabledUpdate = false;
    ForgetSlip();  // otherwise marks, smoke and noise of its last slide would go on for ever
    _hit = {};
    _isGrounded = false;
    if (_wheelCollider != nullptr) _wheelCollider->SetEnabled(false);
}

Task<> Wheel::ConfigureAsync() {
    _enabledUpdate = false;
    _wheelCollider->SetSubsteps(10, 10, 20);
    co_await AfterPhysicsStep{};
    if (!IsActiveAndEnabled()) co_return;
    _suspensionPos = _prevSuspensionPos = SuspensionPosition();
    _enabledUpdate = true;
}

void Wheel::OnVehicleReset() {
    _currentForwardSlip = _currentSidewaysSlip = _slipNormalized = 0;
    SetCurrentGroundConfig(GroundDetection::GetDefaultGroundConfig());
}

// ---- each physics step

void Wheel::UpdatePhysics(bool, float deltaTime) {
    if (!_enabledUpdate) return;
    Vector3 position{0};
    Quaternion rotation{1, 0, 0, 0};
    _wheelCollider->WorldPose(position, rotation);
    _localPosition = GetTransform().ToLocal(position);
    FeelGround(deltaTime);

    _wheelCollider->ForwardFriction.Stiffness = GroundStiffness();
    const float sideGrip = 0.3f + 0.7f * Clamp01(2 - _forwardSlipNormalized);  // a spinning or locked wheel has little
    _wheelCollider->SidewaysFriction.Stiffness = GroundStiffness() * sideGrip;
    _wheelCollider->BrakeTorque = _currentBrakeTorque > _wheelCollider->BrakeTorque
                                      ? Lerp(_wheelCollider->BrakeTorque, _currentBrakeTorque, BrakeSpeed * deltaTime)
                                      : _currentBrakeTorque;

    _isGrounded = !IsDead() && _wheelCollider->IsGrounded();
    if (_isGrounded && AntiRollWheel && AntiRollBar != 0) {
        const float lift = (_suspensionPos - AntiRollWheel->SuspensionPos()) * AntiRollBar * 3 * RB()->Mass();
        RB()->AddForceAt(GetTransform().Up() * lift, position);
    }
    _rpm = _wheelCollider->Rpm();
}

void Wheel::FeelGround(float deltaTime) {
    float temperature = 0;
    if (_wheelCollider->GetHit(_hit)) {
        const auto relative = [](float slip, const WheelFriction& curve) {
            return curve.ExtremumSlip > 0 ? slip / curve.ExtremumSlip : 0;
        };
        _currentForwardSlip = (_currentForwardSlip + std::abs(_hit.ForwardSlip)) / 2;
        _currentSidewaysSlip = (_currentSidewaysSlip + std::abs(_hit.SidewaysSlip)) / 2;
        _hitPoint = _hit.Point;
        _forwardSlipNormalized = relative(_currentForwardSlip, _wheelCollider->ForwardFriction);
        _sidewaysSlipNormalized = relative(_currentSidewaysSlip, _wheelCollider->SidewaysFriction);
        _slipNormalized = std::max(_forwardSlipNormalized, _sidewaysSlipNormalized);
        temperature = HasForwardSlip() || HasSideSlip() ? 1 : 0;
        _prevSuspensionPos = _suspensionPos;
        _suspensionPos = SuspensionPosition();
        _suspensionPosDiff = _suspensionPos - _prevSuspensionPos;
    } else {
        ForgetSlip();
        SetCurrentGroundConfig(GroundDetection::GetDefaultGroundConfig());
        _suspensionPosDiff = _prevSuspensionPos = _suspensionPos = 0;
    }
    _wheelTemperature = MoveTowards(_wheelTemperature, temperature, TemperatureChangeSpeed * deltaTime);
}

float Wheel::SuspensionPosition() const {
    const float high = _wheelCollider->Centre.y;
    return InverseLerp(high - _suspensionDistance, high, _localPosition.y);
}

bool Wheel::HasForwardSlip() const { return _currentForwardSlip > _wheelCollider->ForwardFriction.AsymptoteSlip; }
bool Wheel::HasSideSlip() const { return _currentSidewaysSlip > _wheelCollider->SidewaysFriction.AsymptoteSlip; }

// ---- input from the vehicle

void Wheel::SetMotorTorque(float motorTorque, bool forceSetTorque) {
    if (DriveReceiver || forceSetTorque) _wheelCollider->MotorTorque = motorTorque;
}
void Wheel::SetSteerAngle(float steerAngle) { _wheelCollider->SteerAngle = SteerPercent * steerAngle; }
void Wheel::SetHandBrake(bool handBrake) { _currentBrakeTorque = HandBrakeWheel && handBrake ? MaxBrakeTorque : 0; }

bool Wheel::SetBrakeTorque(float brakeNormalized, float rollFrictionBrakeNormalized) {
    const bool isLocking = _forwardSlipNormalized >= 2.8f - 1.2f * ABS;
    _currentBrakeTorque =
        isLocking ? 0 : MaxBrakeTorque * brakeNormalized + RollFrictionBrakeTorque * rollFrictionBrakeNormalized;
    return !isLocking;
}

// ---- visible parts

void Wheel::UpdateView(float deltaTime) {
    if (!View || IsDead() || Vehicle->LODLevel() > 1) return;
    const Vector3 position = View->LocalPosition() + (_localPosition - View->LocalPosition()) * 0.3f;
    _currentRotateAngle = DeltaAngle(0, _currentRotateAngle + _rpm * deltaTime * DegreesPerTurn);
    const Quaternion mount = AngleAxis(TiltAngle(), {0, 0, 1}) * AngleAxis(_wheelCollider->SteerAngle, {0, 1, 0});
    View->SetLocalPose(position, mount * AngleAxis(_currentRotateAngle, {1, 0, 0}));
    if (WheelHub) WheelHub->SetLocalPose(position, mount);
}

float Wheel::TiltAngle() const {
    const float side = GetTransform().LocalPosition().x;
    if (!DependentSuspension || !AntiRollWheel) {
        const float tilt = (_suspensionPos - 0.5f) * MaxSuspensionWheelAngle;
        return side < 0 ? -tilt : tilt;
    }
    const float difference = _suspensionPos - AntiRollWheel->SuspensionPos();
    const bool isLeft = side < AntiRollWheel->GetTransform().LocalPosition().x;
    return MaxSuspensionWheelAngle * (isLeft ? difference : -difference) * 0.5f;
}

// ---- damage

void Wheel::SetDamage(float damage) {
    damage = GetClampedDamage(damage);
    GroundlessDriveReceiver::SetDamage(damage);
    const float bend = InitHealth() > 0 ? MaxVisualDamageAngle * damage / InitHealth() : 0;
    for (const auto& [part, initial] : _viewChilds) {
        if (part) part->SetLocalRotation(part->LocalRotation() * AngleAxis(bend, {0, 1, 0}));
    }
}

void Wheel::DoDeath() {
    GroundlessDriveReceiver::DoDeath();
    _hit = {};
    _isGrounded = false;
    SetLoose(true);
}

void Wheel::RestoreObject() {
    const bool wasLost = IsDead();
    GroundlessDriveReceiver::RestoreObject();
    for (const auto& [part, initial] : _viewChilds) {
        if (part) part->SetLocalRotation(initial);
    }
    if (wasLost) SetLoose(false);
    SetEnabled(!Vehicle->IsSimplify());
}

/// A loose wheel rolls away on its own; any other is back on its car.
void Wheel::SetLoose(bool isLoose) {
    if (!View) return;
    View->SetParent(isLoose ? nullptr : _initialParent.Get());
    auto* shape = View->Object().GetInChildren<Collider>(true);
    if (shape == nullptr && isLoose) {
        auto* ball = View->Object().Add<SphereCollider>();
        ball->SetRadius(_radius);
        shape = ball;
    }
    if (shape != nullptr) shape->SetEnabled(isLoose);
    if (isLoose) {
        auto* body = View->Object().GetOrAdd<engine::RigidBody>();
        body->SetMass(_wheelCollider->Mass);
        if (RB() != nullptr) body->SetVelocity(RB()->VelocityAt(View->Position()));
    } else {
        if (auto* body = View->Object().Get<engine::RigidBody>()) body->Destroy();
        View->SetLocalPose(Vector3{0}, {1, 0, 0, 0});
    }
}

}  // namespace game
