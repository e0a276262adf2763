#include "game/Units/CoreUnit/Movement/States/AbstractMovementState.h"

#include "engine/scene/SceneObject.h"
#include "engine/scene/Transform.h"
#include "game/Units/CoreUnit/Animator/IUnitAnimator.h"
#include "game/Units/CoreUnit/Body/IUnitBody.h"
#include "game/Units/CoreUnit/IUnit.h"
#include "game/Units/CoreUnit/Movement/IUnitMovement.h"
#include "game/Units/CoreUnit/Movement/MovementUtility.h"
#include "game/Units/CoreUnit/State/IUnitState.h"
#include "game/Units/CoreUnit/UnitUtils.h"

namespace game {

bool AbstractMovementState::IsGrounded() const { return Unit->State()->IsOnGround(); }
IUnitMovementSettings* AbstractMovementState::Settings() const { return Unit->Movement()->Settings(); }
float AbstractMovementState::AnimatorMovementSpeed() const { return Unit->Animator()->MovementSpeed(); }
void AbstractMovementState::SetAnimatorMovementSpeed(float speed) { Unit->Animator()->SetMovementSpeed(speed); }
Vector2 AbstractMovementState::AnimatorMovementDirection() const { return Unit->Animator()->MovementDirection(); }
void AbstractMovementState::SetAnimatorMovementDirection(Vector2 direction) {
    Unit->Animator()->SetMovementDirection(direction);
}

void AbstractMovementState::OnUpdate(float deltaTime) {
    if (!Unit->IsActive() || !Unit->Body()->Transform()->Object().IsActiveInHierarchy()) return;
    UnitUtils::UpdateEnergy(Unit, deltaTime);
    Move(Unit->State()->MoveDirection(), Unit->State()->LookDirection(), deltaTime);
}

void AbstractMovementState::StopAnimator() {
    MovementUtility::RemoveMovingAttribute(*Unit->State());
    if (!Unit->HasAnimator()) return;
    Unit->Animator()->SetMovementSpeed(0);
    Unit->Animator()->SetMovementDirection(Vector2{0});
    Unit->Animator()->SetTurnSpeed(0);
}

}  // namespace game
