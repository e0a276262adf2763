#include "game/units/movement/states/AbstractKorvexMovementState.h"

#include "engine/base/Geometry.h"
#include "engine/physics/Collider.h"
#include "engine/physics/Physics.h"
#include "engine/scene/SceneObject.h"
#include "engine/scene/Transform.h"
#include "game/units/IUnit.h"
#include "game/units/UnitUtils.h"
#include "game/units/body/IUnitBody.h"
#include "game/units/detectors/IObstaclesDetector.h"
#include "game/units/detectors/PositionOnSurfaceController.h"
#include "game/units/movement/IUnitMovement.h"
#include "game/units/state/IUnitState.h"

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
