#include "game/units/movement/states/OnRopeMovementState.h"

#include "engine/base/Geometry.h"
#include "engine/base/Math.h"
#include "engine/loop/Clock.h"
#include "engine/loop/Waits.h"
#include "engine/scene/SceneObject.h"
#include "game/common/routines/CoroutineRunnerRoot.h"
#include "game/units/IUnit.h"
#include "game/units/animator/IUnitAnimator.h"
#include "game/units/animator/UnitAnimatorUtility.h"
#include "game/units/body/IUnitBody.h"
#include "game/units/movement/RopeObject.h"
#include "game/units/shooting/IWeaponController.h"
#include "game/units/state/IUnitState.h"

namespace game {

OnRopeMovementState::~OnRopeMovementState() {
    if (_interpolationMoveContainer != nullptr) _interpolationMoveContainer->Recycle();
}

RopeObject* OnRopeMovementState::Rope() const { return Unit->State()->RopeObject(); }

void OnRopeMovementState::Enter() {
    if (Unit->WeaponController() != nullptr) Unit->WeaponController()->HideWeapon();  // he needs both hands free
    Unit->Animator()->SetAnimatorBool(UnitAnimatorUtility::OnRopeParameterHash, true);
    const RopeObject& rope = *Rope();
    _speedMove = Dot(rope.Direction(), Vector3{0, -1, 0}) * MaxSpeed;
    const Vector3 line = rope.EndPosition() - rope.StartPosition();
    const Vector3 hands = Unit->Body()->Position() + Vector3{0, Unit->Body()->Height(), 0};
    const float length = SquaredLength(line);
    _lineT = length > 0 ? Clamp01(Dot(hands - rope.StartPosition(), line) / length) : 0;
    if (_interpolationMoveContainer == nullptr) {
        _interpolationMoveContainer = CoroutineRunnerRoot::Instance().GetContainer();
    }
    _interpolationMoveContainer->Start(InterpolationMove(rope.Direction() * _speedMove));
}

void OnRopeMovementState::Move(Vector2, Vector2, float deltaTime) {
    const RopeObject* rope = Rope();
    if (rope == nullptr) return;
    if (rope->Distance() > 0) _lineT += _speedMove / rope->Distance() * deltaTime;
    const bool isOver = (_speedMove > 0 && _lineT >= 1) || (_speedMove < 0 && _lineT <= 0);
    if (isOver || Unit->State()->IsOnGround() || !rope->Object().IsActiveInHierarchy()) {
        Unit->Body()->SetVelocity(rope->Direction() * _speedMove);
        Unit->State()->SetRope(nullptr);
        return;
    }
    const Vector3 hands = Lerp(rope->StartPosition(), rope->EndPosition(), _lineT);
    Unit->Body()->ForceMoveTo(hands - Vector3{0, Unit->Body()->Height(), 0});
}

// The scheduler moves some units only every other frame; in between, this keeps them gliding.
Routine OnRopeMovementState::InterpolationMove(Vector3 velocity) {
    co_await NextFrame{};
    while (Rope() != nullptr) {
        Unit->Body()->ForceMoveTo(Unit->Body()->Position() + velocity * Clock::Delta());
        co_await NextFrame{};
    }
}

void OnRopeMovementState::Exit() {
    if (Unit->WeaponController() != nullptr) Unit->WeaponController()->ShowWeapon();
    if (Unit->HasAnimator()) Unit->Animator()->SetAnimatorBool(UnitAnimatorUtility::OnRopeParameterHash, false);
    Unit->State()->SetRope(nullptr);
    _interpolationMoveContainer->Stop();
}

}  // namespace game
