/*
 * Holds what vehicles have in common: their body, size, speed, direction and the receivers that
 * drive them. A forced physics step reads the body's velocity first, then steps the receivers,
 * which use the resulting speed and direction, and finally gathers whether the vehicle touches the
 * ground. A simplified vehicle skips all this and keeps only its modules, sounds and effects
 * running. Changing back to the full model takes one physics step, after which the earlier
 * velocity is restored. OnCreated() must run before the rest, as it finds the body that the other
 * methods use unchecked.
 */
#include "game/vehicles/simulation/VehicleController.h"

#include <algorithm>
#include <cmath>
#include <glm/common.hpp>
#include <glm/ext/quaternion_common.hpp>

#include "engine/base/Geometry.h"
#include "engine/base/Math.h"
#include "engine/loop/Waits.h"
#include "engine/physics/Contact.h"
#include "engine/physics/RigidBody.h"
#include "engine/render/LodGroup.h"
#include "engine/render/Renderer.h"
#include "engine/scene/SceneObject.h"
#include "game/vehicles/damage/VehicleDamageController.h"
#include "game/vehicles/looks/VehicleSFX.h"
#include "game/vehicles/looks/VehicleVFX.h"
#include "game/vehicles/simulation/Settings.h"
#include "game/vehicles/simulation/VehicleDriveReceiver.h"
#include "game/vehicles/simulation/VehicleModuleSystem.h"

namespace game {
namespace {

constexpr float StandingSpeed = 1;  // m/s

}  // namespace

DESCRIBE(VehicleController, VehicleName, DriveReceivers, COM, BaseViews, FirstPersonCameraPos, VehicleModuleSystem,
         VehicleSFX, VehicleVFX)

void VehicleController::OnCreated() {
    _rb = Object().Get<engine::RigidBody>();
    if (COM) _rb->SetCentreOfMass(COM->LocalPosition());
    _damageController = Object().Get<VehicleDamageController>();
    _lodGroup = Object().GetInChildren<engine::LodGroup>(true);
    MeasureBounds();
    // A control that was set earlier is kept; otherwise the vehicle listens to its own changeable
    // one.
    if (_carControl == nullptr) _carControl = &_changableCarControl;
    if (!VehicleModuleSystem) VehicleModuleSystem = Object().GetInChildren<game::VehicleModuleSystem>(true);
    if (!VehicleSFX) VehicleSFX = Object().GetInChildren<game::VehicleSFX>(true);
    if (!VehicleVFX) VehicleVFX = Object().GetInChildren<game::VehicleVFX>(true);
    // An authored list is left as it is; only an empty one is filled from the children.
    if (DriveReceivers.empty()) {
        for (VehicleDriveReceiver* receiver : Object().GetAllInChildren<VehicleDriveReceiver>(true)) {
            DriveReceivers.emplace_back(receiver);
        }
    }
    for (const Ref<VehicleDriveReceiver>& receiver : DriveReceivers) {
        // Sorted out once, to avoid a cast in each step. Receivers added to DriveReceivers later
        // don't count for the ground checks.
        if (auto* feels = dynamic_cast<GroundlessDriveReceiver*>(receiver.Get())) _groundlessReceivers.push_back(feels);
    }
}

// Set upright for a moment, so that the boxes of its parts are aligned with its own axes.
void VehicleController::MeasureBounds() {
    Transform& transform = GetTransform();
    const Quaternion rotation = transform.Rotation();
    transform.SetRotation({1, 0, 0, 0});
    Renderer* largest = nullptr;
    float largestSize = 0;
    Vector3 low{0}, high{0};
    for (Renderer* renderer : Object().GetAllInChildren<Renderer>()) {
        // Other kinds of renderers don't count towards the vehicle's size.
        if (renderer->AsShapes() == nullptr && renderer->AsMesh() == nullptr) continue;
        const engine::Bounds& own = renderer->WorldBounds();
        // The first box replaces the zeros; otherwise the world's origin would become part of the
        // bounds.
        low = largest == nullptr ? own.Min : glm::min(low, own.Min);
        high = largest == nullptr ? own.Max : glm::max(high, own.Max);
        // Compares the squared diagonals of the boxes, not their volumes; of two equal ones, the
        // first stays.
        const float size = SquaredLength(own.Size());
        if (largest != nullptr && size <= largestSize) continue;
        largest = renderer;
        largestSize = size;
    }
    // Only the centre is converted: with the rotation removed, the half size already lies along
    // the vehicle's axes, provided that it isn't scaled.
    const Vector3 centre = transform.ToLocal((low + high) * 0.5f), half = (high - low) * 0.5f;
    _bounds = {centre - half, centre + half};
    _size = std::max({high.x - low.x, high.y - low.y, high.z - low.z});
    // Without authored views, the largest part alone decides what IsVisible() returns.
    if (BaseViews.empty() && largest != nullptr) BaseViews.emplace_back(largest);
    transform.SetRotation(rotation);
}

// Direction 0 counts as forwards, so after UpdatePhysics() a vehicle reversing at less than 1 m/s
// still has a positive speed.
float VehicleController::SpeedSigned() const { return _vehicleDirection < 0 ? -_currentSpeed : _currentSpeed; }
Vector3 VehicleController::GroundNormal(Vector3 inAir) const {
    Vector3 sum{0};
    for (const GroundlessDriveReceiver* receiver : _groundlessReceivers) {
        if (receiver->IsGrounded()) sum += receiver->GetHit().Normal;
    }
    // The sum is zero if no receiver is grounded, and a zero vector can't be normalised.
    return sum == Vector3{0} ? inAir : Normalized(sum);
}
// The first receiver stands for all; with an empty list, at() throws.
float VehicleController::WheelRadius() const { return DriveReceivers.at(0)->Radius(); }
float VehicleController::SpeedInHour() const {
    const bool inMiles = B::GameSettings().EnumMeasurementSystem == MeasurementSystem::Mile;
    // 10 m/s are 36 km/h or about 22.4 mph.
    return _currentSpeed * (inMiles ? 2.2369363f : 3.6f);
}
bool VehicleController::IsVisible() const {
    return std::any_of(BaseViews.begin(), BaseViews.end(),
                       [](const Ref<Renderer>& view) { return view && view->IsVisible(); });
}

Vector3 VehicleController::Position() const {
    // This and the three methods below choose between body and transform by the same test, so that
    // a getter reads what its setter wrote.
    return Object().IsActiveInHierarchy() ? _rb->Position() : GetTransform().Position();
}
void VehicleController::SetPosition(Vector3 position) {
    if (Object().IsActiveInHierarchy()) return _rb->SetPosition(position);
    GetTransform().SetPosition(position);
}
Quaternion VehicleController::Rotation() const {
    return Object().IsActiveInHierarchy() ? _rb->Rotation() : GetTransform().Rotation();
}
void VehicleController::SetRotation(Quaternion rotation) {
    if (Object().IsActiveInHierarchy()) return _rb->SetRotation(rotation);
    GetTransform().SetRotation(rotation);
}

// ---- steps

void VehicleController::UpdatePhysics(bool forceUpdate, float deltaTime) {
    // Modules and sounds run even for simplified vehicles and without forceUpdate.
    if (VehicleModuleSystem) VehicleModuleSystem->UpdatePhysics(deltaTime);
    if (VehicleSFX) VehicleSFX->UpdatePhysics(deltaTime);
    if (!forceUpdate || _isSimplify) return;

    UpdateVelocity();
    _currentSpeed = Length(_velocity);
    // The angle is that of the movement to the vehicle's nose. A local velocity of (3, 0, 4) has
    // about 37 degrees and counts as forwards; from 90 degrees on, it is backwards.
    _vehicleDirection = _currentSpeed < StandingSpeed ? 0 : std::abs(_velocityAngle) < 90 ? 1 : -1;
    if (DriveReceivers.empty()) return;
    for (const Ref<VehicleDriveReceiver>& receiver : DriveReceivers) {
        // Must come before the ground check below, because receivers such as TankTrack sense the
        // ground in their own step.
        if (receiver) receiver->UpdatePhysics(true, deltaTime);
    }
    _vehicleIsGrounded = std::any_of(_groundlessReceivers.begin(), _groundlessReceivers.end(),
                                     [](const GroundlessDriveReceiver* receiver) { return receiver->IsGrounded(); });
}

void VehicleController::UpdateVelocity() {
    _velocity = _rb->Velocity();
    _localVelocity = glm::inverse(_rb->Rotation()) * _velocity;
    // Each call shifts the angle on, so calling this twice in a step would lose the angle of the
    // step before.
    _prevVelocityAngle = _velocityAngle;
    const Vector3 along{_localVelocity.x, 0, _localVelocity.z};
    // Below 0.1 m/s (0.01 squared), the direction of movement is mostly noise, so the angle is 0.
    _velocityAngle = SquaredLength(along) > 0.01f ? SignedAngle({0, 0, 1}, along) : 0;
}

// Unlike UpdatePhysics(), this takes only the forward part of the velocity and knows no standing
// speed: a local velocity of (3, 0, 4) gives 4 instead of 5, and slow reversing gives -1 instead
// of 0.
void VehicleController::UpdateProperties() {
    UpdateVelocity();
    const float forward = _localVelocity.z;
    _currentSpeed = std::abs(forward);
    _vehicleDirection = Approximately(forward, 0) ? 0 : forward > 0 ? 1 : -1;
}

void VehicleController::UpdateView(float deltaTime) {
    if (VehicleSFX) VehicleSFX->UpdateView();
    if (VehicleVFX) VehicleVFX->UpdateView();
    if (_isSimplify) return;
    for (const Ref<VehicleDriveReceiver>& receiver : DriveReceivers) {
        if (receiver) receiver->UpdateView(deltaTime);
    }
}

// ---- the two models

void VehicleController::SetSimplify(bool isSimplify) {
    // Set before the task starts, which compares it again after its wait.
    _isSimplify = isSimplify;
    if (_lodGroup != nullptr && Object().IsActiveInHierarchy()) _lodGroup->ForceLevel(isSimplify ? -1 : 0);
    WaitFixedUpdate(isSimplify).Forget();
}

// The wheels start at the car's current speed, so that the first step doesn't brake it.
Task<> VehicleController::WaitFixedUpdate(bool isSimplify) {
    // Remembered before the wait, since the step in between may change it.
    const Vector3 velocity = _rb->Velocity();
    for (const Ref<VehicleDriveReceiver>& receiver : DriveReceivers) {
        // Dead receivers stay off, even in the full model.
        if (receiver) receiver->SetEnabled(!isSimplify && !receiver->IsDead());
    }
    if (isSimplify || !Object().IsActiveInHierarchy()) co_return;
    _rb->Wake();
    co_await AfterPhysicsStep{};
    // During the wait, the vehicle may have been simplified again, deactivated or made kinematic;
    // then its velocity is left alone.
    if (_isSimplify || !Object().IsActiveInHierarchy() || _rb->IsKinematic()) co_return;
    if (velocity != Vector3{0}) _rb->SetVelocity(velocity);
    for (const Ref<VehicleDriveReceiver>& receiver : DriveReceivers) {
        if (!receiver) continue;
        // TankTrack divides the torque by the mass again, so 10 m/s adds 10 revolutions per minute
        // in a step of 0.02 s. Without force, only driven receivers take it.
        receiver->SetMotorTorque(Length(velocity) * _rb->Mass(), false);
        receiver->SetBrakeTorque(0, 0);
    }
}

void VehicleController::ResetVehicle() {
    _beforeResetVehicleAction();
    _rb->SetVelocity(Vector3{0});
    _rb->SetAngularVelocity(Vector3{0});
    // Only the heading is kept; pitch and roll are dropped, which puts an overturned vehicle back
    // on its wheels. Lifting it by 2 m gives it room to turn.
    const float heading = ToEuler(Rotation()).y;
    SetPosition(Position() + Vector3{0, 2, 0});
    SetRotation(AngleAxis(heading, {0, 1, 0}));
    _afterResetVehicleAction();
}

void VehicleController::RestoreVehicle() {
    // Without a damage controller, there is nothing to restore.
    if (_damageController != nullptr) _damageController->RestoreCar();
}

}  // namespace game
