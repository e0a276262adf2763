#include "game/world/props/ThrowPlayerFromVehicleBlock.h"

#include <glm/gtc/quaternion.hpp>

#include "engine/base/Geometry.h"
#include "engine/loop/Clock.h"
#include "engine/loop/Waits.h"
#include "engine/physics/Contact.h"
#include "engine/physics/RigidBody.h"
#include "engine/scene/SceneObject.h"
#include "engine/scene/Transform.h"
#include "game/units/IUnit.h"
#include "game/units/animator/IUnitAnimator.h"
#include "game/units/player/IPlayerProvider.h"
#include "game/units/ragdoll/IRagdoll.h"
#include "game/units/state/IUnitState.h"
#include "game/vehicles/IVehicle.h"
#include "game/vehicles/IVehicleInput.h"
#include "game/vehicles/boarding/UnitVehicleUtility.h"

namespace game {
namespace {

/// Moves the whole body along with its pelvis.
void PlaceBody(const IRagdoll& ragdoll, Vector3 position, Quaternion rotation) {
    const Vector3 from = ragdoll.ParentRigb()->Position();
    const Quaternion turn = rotation * glm::inverse(ragdoll.ParentRigb()->Rotation());
    for (RigidBody* part : ragdoll.BodyParts()) {
        part->SetPosition(position + turn * (part->Position() - from));
        part->SetRotation(turn * part->Rotation());
    }
}

}  // namespace

DESCRIBE(ThrowPlayerFromVehicleBlock, layerForCarInThrowState, layerChangeTime, angularVelocityY, targets,
         ignoreAutoAimAngle, maxAutoAimAngle)

void ThrowPlayerFromVehicleBlock::OnContactStarted(const Contact& contact) {
    const IUnit* player = _playerProvider->Player();
    if (player == nullptr || !player->State()->InVehicle()) return;
    const IVehicle& vehicle = *player->State()->CurrentVehicle();
    if (SquaredLength(contact.RelativeVelocity) < MinimalSqrMagnitudeForThrowUnit ||
        contact.OtherBody != vehicle.Rigidbody()) {
        return;
    }
    StartRoutine(ThrowPlayer(AutoAim(contact.RelativeVelocity, vehicle.Position())));
}

Vector3 ThrowPlayerFromVehicleBlock::AutoAim(Vector3 velocity, Vector3 from) const {
    const TargetForThrowPlayer* nearest = nullptr;
    float smallestAngle = 360;
    for (const Ref<TargetForThrowPlayer>& target : targets) {
        if (!target || !target->IsActive()) continue;
        const float angle = Angle(velocity, target->Position() - from);
        if (angle < ignoreAutoAimAngle) return velocity;
        if (angle < smallestAngle) {
            smallestAngle = angle;
            nearest = target.Get();
        }
    }
    if (nearest == nullptr || smallestAngle > maxAutoAimAngle) return velocity;
    return Normalized(nearest->Position() - from) * Length(velocity);
}

Routine ThrowPlayerFromVehicleBlock::ThrowPlayer(Vector3 velocity) {
    const Ref<IUnit> player = _playerProvider->Player();
    const Ref<IVehicle> vehicle = player->State()->CurrentVehicle();
    RestoreLayer();
    _playerVehicle = &vehicle->Rigidbody()->Object();
    _vehicleLayer = _playerVehicle->Layer();
    _playerVehicle->SetLayer(layerForCarInThrowState);
    _onThrowPlayerAction();
    const float steer = vehicle->VehicleInput()->Steer();
    UnitVehicleUtility::TryLeaveVehicle(player.Get());
    co_await NextFrame{};

    IRagdoll* ragdoll = player->Animator()->Ragdoll();
    ragdoll->Activate();
    const Transform& car = vehicle->Rigidbody()->GetTransform();
    PlaceBody(*ragdoll, vehicle->Position() + car.Up() * 1.5f,
              LookRotation(ragdoll->ParentRigb()->GetTransform().Forward(), Normalized(velocity)));
    for (RigidBody* part : ragdoll->BodyParts()) {
        part->SetVelocity(velocity + Vector3{0, Length(velocity) / 10, 0});
    }
    co_await NextFrame{};

    ragdoll->ParentRigb()->SetAngularVelocity({0, angularVelocityY * steer, 0});
    for (float left = layerChangeTime; left > 0; left -= Clock::Delta()) co_await NextFrame{};
    RestoreLayer();
}

void ThrowPlayerFromVehicleBlock::RestoreLayer() {
    if (_playerVehicle) _playerVehicle->SetLayer(_vehicleLayer);
    _playerVehicle = nullptr;
}

}  // namespace game
