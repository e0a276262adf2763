#include "game/units/movement/states/AbstractMovementState.h"

#include "engine/scene/SceneObject.h"
#include "engine/scene/Transform.h"
#include "game/units/IUnit.h"
#include "game/units/UnitUtils.h"
#include "game/units/animator/IUnitAnimator.h"
#include "game/units/body/IUnitBody.h"
#include "game/units/movement/IUnitMovement.h"
#include "game/units/movement/MovementUtility.h"
#include "game/units/state/IUnitState.h"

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
