#include "game/vehicles/damage/PartBodies.h"

#include <algorithm>

#include "engine/base/Geometry.h"
#include "engine/base/Math.h"
#include "engine/loop/Clock.h"
#include "engine/physics/RigidBody.h"
#include "engine/scene/SceneObject.h"

namespace game {
namespace {

constexpr float Bounce = 0.7f;
constexpr float HideTime = 10;                     // s after coming to rest
constexpr float VelocityForStopSimulate = 0.001f;  // (m/s)²
constexpr float GroundHeightOffset = 0.1f;         // m
constexpr float SetGroundRotateSpeed = 5;          // 1/s
constexpr float Gravity = 9.81f;                   // m/s²
constexpr float FastestRelease = 10;               // m/s; anything faster doesn't add spin
constexpr float SpinOfRelease = 60;                // degrees/s for each m/s
constexpr float HingeStep = 1 / 60.0f;             // s

}  // namespace

DESCRIBE(RigidbodySimplify)
DESCRIBE(HingeJointSimplify)
DESCRIBE(SleepInStartRigidBody)

// ---- a falling body, without the physics engine

void RigidbodySimplify::OnDetachConnectedRigidbody(const RigidBody* loseRigidbody, float loseVelocityMultiplier,
                                                   Vector3 jointAxis) {
    if (loseRigidbody != nullptr) {
        const Vector3 velocity = loseRigidbody->VelocityAt(GetTransform().ToWorld(_centerOfMass));
        _velocity = velocity * loseVelocityMultiplier;
        _angularVelocity =
            loseRigidbody->AngularVelocity() + jointAxis * (std::min(Length(velocity), FastestRelease) * SpinOfRelease);
    }
    _isDetached = _inPlayingSimulation = true;
}
void RigidbodySimplify::SetGroundHeight(float groundHeight) { _groundHeight = groundHeight + GroundHeightOffset; }

void RigidbodySimplify::OnUpdate() {
    if (!_isDetached || Clock::Delta() == 0) return;
    if (_inPlayingSimulation) return Simulate(Clock::Delta());
    TurnToGround(Clock::Delta());
    if (Clock::Time() - _lastSimulationTime > HideTime) Object().SetActive(false);
}

void RigidbodySimplify::Simulate(float seconds) {
    Transform& transform = GetTransform();
    _velocity = (_velocity - Vector3{0, Gravity * seconds, 0}) * (1 - _drag * seconds);
    Vector3 place = transform.Position() + _velocity * seconds;
    bool hasCometoRest = SquaredLength(_velocity) <= VelocityForStopSimulate;
    if (place.y < _groundHeight) {
        _velocity = {_velocity.x * Bounce, -_velocity.y * Bounce, _velocity.z * Bounce};
        _angularVelocity *= Bounce;
        _targetGroundRotation = GroundRotation();
        TurnToGround(seconds);
        place.y = _groundHeight;
        // A hop shorter than one frame doesn't count.
        const bool isLow = _velocity.y <= Gravity * seconds;
        hasCometoRest = isLow && SquaredLength({_velocity.x, 0, _velocity.z}) <= VelocityForStopSimulate;
    }
    transform.SetPosition(place);
    _angularVelocity *= 1 - _angularDrag * seconds;
    transform.SetRotation(transform.Rotation() * FromEuler(_angularVelocity * seconds));
    if (!hasCometoRest) return;
    _lastSimulationTime = Clock::Time();
    _inPlayingSimulation = false;
    _targetGroundRotation = GroundRotation();
}

Quaternion RigidbodySimplify::GroundRotation() const {
    return FromEuler({_onGroundEulerAngles.x, ToEuler(GetTransform().Rotation()).y, _onGroundEulerAngles.z});
}
void RigidbodySimplify::TurnToGround(float seconds) {
    GetTransform().SetRotation(
        NormalizedLerp(GetTransform().Rotation(), _targetGroundRotation, seconds * SetGroundRotateSpeed));
}

// ---- a swinging hinge, without the physics engine

void HingeJointSimplify::OnStart() {
    _massVelocity = Vector3{0, -1, 0} * (_settings.Mass * Clock::FixedStep());
    _initialPosition = GetTransform().LocalPosition();
}

void HingeJointSimplify::OnFixedUpdate() {
    if (!_settings.ConnectedBody) return;
    const Vector3 velocity = _settings.ConnectedBody->VelocityAt(GetTransform().ToWorld(_settings.CenterOfMass));
    _gForce = _previousVelocity - velocity;
    _previousVelocity = velocity;
}

void HingeJointSimplify::OnUpdate() {
    if (!_settings.ConnectedBody || Clock::Delta() == 0) return;
    const Transform& transform = GetTransform();
    const Vector3 forward = _settings.ConnectedAnchor.x < 0 ? -transform.Forward() : transform.Forward();
    const Vector3 spin = transform.DirectionToLocal(_settings.ConnectedBody->AngularVelocity());
    const float drive = _settings.Mass * (Dot(_gForce - _massVelocity, forward) + Dot(_settings.Axis, spin));
    for (float left = Clock::Delta(); left > 0; left -= HingeStep) Swing(drive, std::min(left, HingeStep));
    Place();
}
void HingeJointSimplify::Swing(float drive, float seconds) {
    _changeAngleVelocity += seconds * (drive - _changeAngleVelocity);
    if (_settings.UseSpring) {
        const HingeSpring& spring = _settings.Spring;
        _changeAngleVelocity +=
            seconds * (spring.Spring * (spring.TargetPosition - _currentAngle) - _changeAngleVelocity * spring.Damper);
    }
    _currentAngle += _changeAngleVelocity * (seconds / HingeStep);
    if (_settings.UseLimits) _currentAngle = Clamp(_currentAngle, _settings.Limits.Min, _settings.Limits.Max);
}
void HingeJointSimplify::Place() const {
    const Quaternion turn = AngleAxis(_currentAngle, _settings.Axis);
    const Vector3 anchor = _settings.ConnectedAnchor;
    if (anchor == Vector3{0}) return GetTransform().SetLocalRotation(turn);
    GetTransform().SetLocalPose(anchor + turn * (_initialPosition - anchor), turn);
}

// ---- with the physics engine

RigidbodyNative::RigidbodyNative(SceneObject& object) : _rb(object.GetOrAdd<RigidBody>()) {}
Vector3 RigidbodyNative::Velocity() const { return _rb->Velocity(); }
void RigidbodyNative::SetVelocity(Vector3 velocity) { _rb->SetVelocity(velocity); }
Vector3 RigidbodyNative::AngularVelocity() const { return _rb->AngularVelocity(); }
void RigidbodyNative::SetAngularVelocity(Vector3 velocity) { _rb->SetAngularVelocity(velocity); }
float RigidbodyNative::Mass() const { return _rb->Mass(); }
void RigidbodyNative::SetMass(float mass) { _rb->SetMass(mass); }
float RigidbodyNative::Drag() const { return _rb->Drag(); }
void RigidbodyNative::SetDrag(float drag) { _rb->SetDrag(drag); }
float RigidbodyNative::AngularDrag() const { return _rb->AngularDrag(); }
void RigidbodyNative::SetAngularDrag(float drag) { _rb->SetAngularDrag(drag); }
Vector3 RigidbodyNative::CenterOfMass() const { return _rb->CentreOfMass(); }
void RigidbodyNative::SetCenterOfMass(Vector3 local) { _rb->SetCentreOfMass(local); }
void RigidbodyNative::OnDetachConnectedRigidbody(const RigidBody*, float loseVelocityMultiplier, Vector3) {
    _rb->SetVelocity(_rb->Velocity() * loseVelocityMultiplier);
}
void RigidbodyNative::Destroy() {
    if (_rb) _rb->Destroy();
}

HingeJointNative::HingeJointNative(SceneObject& object) : _hinge(object.Add<HingeJoint>()) {
    _hinge->AutoConfigureConnectedAnchor = false;
    _hinge->EnableCollision = false;
}
void HingeJointNative::SetSettings(const PartHinge& settings) {
    _settings = settings;
    if (!_hinge) return;
    _hinge->ConnectedBody = settings.ConnectedBody;
    _hinge->Anchor = settings.Anchor;
    _hinge->Axis = settings.Axis;
    _hinge->ConnectedAnchor = settings.ConnectedAnchor;
    _hinge->UseLimits = settings.UseLimits;
    _hinge->Limits = settings.Limits;
    _hinge->UseSpring = settings.UseSpring;
    _hinge->Spring = settings.Spring;
    _hinge->BreakForce = settings.BreakForce;
}
void HingeJointNative::Destroy() {
    if (_hinge) _hinge->Destroy();
}

void SleepInStartRigidBody::OnCreated() {
    auto* body = Object().Get<RigidBody>();
    if (body == nullptr) return;
    body->SetVelocity(Vector3{0});
    body->SetAngularVelocity(Vector3{0});
    body->Sleep();
}

}  // namespace game
