#include "game/camera/CameraRigVehicleExtensions.h"

#include <cmath>

#include "engine/base/Geometry.h"
#include "engine/base/Math.h"
#include "engine/camera/CameraShake.h"
#include "engine/camera/SingleCamera.h"
#include "engine/container/ObjectResolver.h"
#include "engine/physics/Contact.h"
#include "engine/physics/RigidBody.h"
#include "engine/scene/SceneObject.h"
#include "game/camera/CameraVehicleSettings.h"
#include "game/units/IUnit.h"
#include "game/units/player/IPlayerProvider.h"
#include "game/units/state/IUnitState.h"
#include "game/vehicles/IVehicle.h"
#include "game/vehicles/IVehicleInput.h"

namespace game {

using Settings = CameraVehicleSettings;

DESCRIBE(CameraRigPlayerProvider)
DESCRIBE_DERIVED(CameraRigVelocityFOV, CameraRigPlayerProvider)
DESCRIBE_DERIVED(CameraRigVelocityOffset, CameraRigPlayerProvider)
DESCRIBE_DERIVED(CameraRigVehicleEffects, CameraRigPlayerProvider)
DESCRIBE_DERIVED(CameraRigCrash, CameraRigPlayerProvider)
DESCRIBE_DERIVED(CameraRigDrift, CameraRigPlayerProvider, maxAngleInDrift)
DESCRIBE_DERIVED(CameraRigAccelerationGForce, CameraRigPlayerProvider)

IUnit* CameraRigPlayerProvider::Player() {
    if (_playerProvider == nullptr && _objectResolver != nullptr) {
        const std::vector<IPlayerProvider*> all = _objectResolver->ResolveAll<IPlayerProvider>();
        if (!all.empty()) _playerProvider = all.back();
    }
    return _playerProvider == nullptr ? nullptr : _playerProvider->Player();
}
IVehicle* CameraRigPlayerProvider::Vehicle() {
    const IUnit* player = Player();
    return player == nullptr || !player->IsExist() ? nullptr : player->State()->CurrentVehicle();
}
ThirdPersonBody* CameraRigPlayerProvider::FollowComponent() const {
    auto* single = dynamic_cast<SingleCamera*>(Camera());
    return single != nullptr && single->ThirdPerson ? &*single->ThirdPerson : nullptr;
}

// ---- speed

void CameraRigVelocityFOV::OnStage(RigCamera&, RigStage stage, RigState& state, float) {
    const IVehicle* vehicle = stage == RigStage::Body ? Vehicle() : nullptr;
    if (vehicle == nullptr) return;
    state.FieldOfView = Lerp(Settings::VelocityMinFOV, Settings::VelocityMaxFOV,
                             vehicle->SpeedSigned() / Settings::VelocityMaxSpeedFOV);
}

void CameraRigVelocityOffset::OnStage(RigCamera&, RigStage stage, RigState& state, float) {
    const IVehicle* vehicle = stage == RigStage::Body ? Vehicle() : nullptr;
    if (vehicle == nullptr) return;
    const float share = vehicle->SpeedSigned() / Settings::VelocityMaxSpeed;
    state.PositionCorrection +=
        state.RawOrientation *
        Vector3{0, Lerp(Settings::VelocityMinSpeedOffsetY, Settings::VelocityMaxSpeedOffsetY, share),
                Lerp(Settings::VelocityMinSpeedOffsetZ, Settings::VelocityMaxSpeedOffsetZ, share)};
}

// ---- boost

void CameraRigVehicleEffects::OnCreated() {
    if (const ThirdPersonBody* follow = FollowComponent())
        _defaultFollowOffset = {follow->Distance, follow->Shoulder.y};
}

bool CameraRigVehicleEffects::OnTransitionFrom(RigCamera* outgoing, Vector3 up, float seconds) {
    ThirdPersonBody* follow = FollowComponent();
    const IVehicle* vehicle = Vehicle();
    if (follow != nullptr && vehicle != nullptr) {
        follow->Distance = _defaultFollowOffset.x + vehicle->CameraFollowOffset().x;
        follow->Shoulder.y = _defaultFollowOffset.y + vehicle->CameraFollowOffset().y;
    }
    _interpolationValue = 0;
    return RigExtension::OnTransitionFrom(outgoing, up, seconds);
}

void CameraRigVehicleEffects::OnStage(RigCamera&, RigStage stage, RigState& state, float seconds) {
    const IVehicle* vehicle = stage == RigStage::Body ? Vehicle() : nullptr;
    if (vehicle == nullptr) return;
    const float target = vehicle->InSpeedUp() ? vehicle->VehicleInput()->Acceleration() : 0;
    const float rate =
        target > _interpolationValue ? Settings::IncreaseSpeedUpValueSpeed : Settings::DecreaseSpeedUpValueSpeed;
    _interpolationValue = Lerp(_interpolationValue, target, rate * seconds);
    state.FieldOfView += Settings::AdditionalFowInSpeedUp * Clamp01(_interpolationValue);
    state.PositionCorrection +=
        state.RawOrientation *
        (Vector3{0, Settings::AdditionalOffsetInSpeedUpY, Settings::AdditionalOffsetInSpeedUpZ} * _interpolationValue);
}

// ---- forces

void CameraRigAccelerationGForce::OnEnabled() {
    if (const IVehicle* vehicle = Vehicle()) _previousSpeed = std::abs(vehicle->SpeedSigned());
    _speedDelta = _speedDeltaVelocity = 0;
}

void CameraRigAccelerationGForce::OnStage(RigCamera&, RigStage stage, RigState& state, float seconds) {
    const IVehicle* vehicle = stage == RigStage::Body ? Vehicle() : nullptr;
    if (vehicle == nullptr) return;
    if (seconds <= 0) return;
    const float speed = vehicle->Speed();
    const float delta = (speed - _previousSpeed) / (seconds * 60);  // per 60th of a second, however long the frame was
    _speedDelta =
        SmoothDamp(_speedDelta, Clamp(delta, -1.0f, 1.0f), _speedDeltaVelocity, Settings::GForceSmoothTime, seconds);
    _previousSpeed = speed;
    const bool gains = _speedDelta > 0;
    const float push = gains ? Settings::AccelerationGForceMultiplier : Settings::BrakeGForceMultiplier;
    state.PositionCorrection += state.RawOrientation * Vector3{0, 0, -push * _speedDelta};
    if (!Settings::EnableTilt) return;
    const float tilt = gains ? Settings::AccelerationTiltMultiplier : Settings::BrakeTiltMultiplier;
    state.OrientationCorrection = state.OrientationCorrection * AngleAxis(_speedDelta * tilt, {-1, 0, 0});
}

// ---- crashes

void CameraRigCrash::OnStage(RigCamera&, RigStage stage, RigState&, float) {
    IVehicle* vehicle = stage == RigStage::Body ? Vehicle() : nullptr;
    if (vehicle == nullptr || vehicle == _vehicle.Get()) return;
    _vehicle = vehicle;
    _collisions = vehicle->OnVehicleCollision().Subscribe({this, &CameraRigCrash::OnCollision});
}
void CameraRigCrash::OnCollision(IVehicle* vehicle, const Contact& contact) {
    constexpr float Bump = 2, Wreck = 14;  // m/s that the car suddenly loses
    auto* shake = Object().Get<CameraShake>();
    if (shake == nullptr || vehicle != Vehicle()) return;  // somebody else is driving it now
    const float lost = Length(contact.Impulse) / vehicle->Rigidbody()->Mass();
    if (lost > Bump) shake->Shake(2 * InverseLerp(Bump, Wreck, lost));
}

}  // namespace game
