#include "game/vehicles/simulation/BodyTools.h"

#include "engine/base/Format.h"
#include "engine/base/Geometry.h"
#include "engine/base/Log.h"
#include "engine/base/Math.h"
#include "engine/loop/Clock.h"
#include "engine/physics/RigidBody.h"
#include "engine/scene/SceneObject.h"
#include "game/vehicles/simulation/VehicleController.h"

namespace game {

DESCRIBE(AerodynamicForce, MaxForvardForce, MaxUpForce, MaxSpeed)
DESCRIBE(SetCOMRB, ComPos)
DESCRIBE(MoveRB, StartPosition, EndPosition, Speed, UseRBMovePosition)

void AerodynamicForce::OnStart() {
    _vehicle = Object().GetInParents<VehicleController>(true);
    if (_vehicle) return;
    Log::Error("VehicleController not found");
    Destroy();
}
void AerodynamicForce::OnFixedUpdate() {
    if (!_vehicle) return;
    const float share = Clamp01(_vehicle->CurrentSpeed() / MaxSpeed);
    const Vector3 force = GetTransform().Rotation() * Vector3{0, MaxUpForce, MaxForvardForce} * share;
    _vehicle->RB().AddForceAt(force, GetTransform().Position());
}

void SetCOMRB::OnStart() {
    if (auto* body = Object().Get<RigidBody>()) return body->SetCentreOfMass(ComPos);
    Log::Error(Format("[{0}.SetCOMRB] Without Rigidbody", Object().Name()));
    Destroy();
}

void MoveRB::OnStart() {
    _rb = Object().Get<RigidBody>();
    const Transform* parent = GetTransform().Parent();
    _globalStartPosition = parent == nullptr ? StartPosition : parent->ToWorld(StartPosition);
    _globalEndPosition = parent == nullptr ? EndPosition : parent->ToWorld(EndPosition);
    _rb->SetPosition(_globalStartPosition);
    _targetPosition = _globalEndPosition;
}
void MoveRB::OnFixedUpdate() {
    if (_rb == nullptr) return;
    if (IsSamePlace(_rb->Position(), _targetPosition)) {
        _targetPosition = _targetPosition == _globalEndPosition ? _globalStartPosition : _globalEndPosition;
    }
    const Vector3 next = MoveTowards(_rb->Position(), _targetPosition, Speed * Clock::Delta());
    UseRBMovePosition ? _rb->MoveTo(next) : _rb->SetPosition(next);
}

}  // namespace game
