#include "game/Units/CoreUnit/Movement/States/AbstractKorvexMovementState.h"

#include "engine/base/Geometry.h"
#include "engine/physics/Collider.h"
#include "engine/physics/Physics.h"
#include "engine/scene/SceneObject.h"
#include "engine/scene/Transform.h"
#include "game/Units/CoreUnit/Body/IUnitBody.h"
#include "game/Units/CoreUnit/Detectors/IObstaclesDetector.h"
#include "game/Units/CoreUnit/IUnit.h"
#include "game/Units/CoreUnit/Movement/IUnitMovement.h"
#include "game/Units/CoreUnit/State/IUnitState.h"
#include "game/Units/CoreUnit/UnitUtils.h"
#include "game/Units/CoreUnit/WalkingSurface/PositionOnSurfaceController.h"

namespace game {

KorvexMovementState::KorvexMovementState(IUnit* unit)
    : Unit(unit), _surfaceController(unit->Body()->Transform()->Object().Get<PositionOnSurfaceController>()) {}
KorvexMovementState::~KorvexMovementState() = default;

bool KorvexMovementState::IsGrounded() const { return Unit->State()->IsOnGround(); }
IUnitMovementSettings* KorvexMovementState::Settings() const { return Unit->Movement()->Settings(); }

void KorvexMovementState::OnUpdate(float deltaTime) {
    UnitUtils::UpdateEnergy(Unit, deltaTime);
    const Vector2 move = Unit->State()->MoveDirection(), look = Unit->State()->LookDirection();
    Move({move.x, 0, move.y}, {look.x, 0, look.y}, deltaTime);
    if (_surfaceController) _surfaceController->OnMoved();
}

void KorvexMovementState::TrySetWalkingSurface() {
    if (!Unit->IsPlayer()) return;
    const IUnitBody& body = *Unit->Body();
    RayHit hit;
    if (!Unit->Detector()->HasRayHit(body.ColliderCenter(), -Normalized(body.Up()), body.Height() + body.Radius(),
                                     Settings()->WalkableLayer(), hit)) {
        return;
    }
    if (!hit.Hit->IsTrigger()) UnitUtils::SetWalkingSurface(Unit, &hit.Hit->GetTransform());
}

}  // namespace game
