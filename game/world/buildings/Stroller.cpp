/*
 * Moves an object back and forth along the direction it faces at the start. Each position is
 * worked out anew from the start and the way covered, so errors don't add up.
 */
#include "game/world/buildings/Stroller.h"

#include "engine/animation/Animator.h"
#include "engine/loop/Clock.h"
#include "engine/scene/SceneObject.h"
#include "game/units/animator/UnitAnimatorUtility.h"

namespace game {

DESCRIBE(Stroller, Distance, Walks, Speed)

void Stroller::OnStart() {
    _start = GetTransform().Position();
    _ahead = GetTransform().Forward();
    if (auto* animator = Object().Get<Animator>()) {
        // OnUpdate sets the position itself, so the animation must not move the object too.
        animator->SetAppliesRootMotion(false);
        animator->SetBool(UnitAnimatorUtility::IsGroundedParameterHash, true);
        animator->SetFloat(UnitAnimatorUtility::InputMagnitudeHash, Walks ? UnitAnimatorUtility::walkSpeed : 0);
    }
}

void Stroller::OnUpdate() {
    if (!Walks || Distance <= 0) return;
    _way += Clock::Delta() * Speed;
    if (_way >= Distance) {
        // Coming back counts down from Distance, so it continues at the far end.
        _way = 0;
        _isComingBack = !_isComingBack;
        GetTransform().SetForward(_isComingBack ? -_ahead : _ahead);
    }
    GetTransform().SetPosition(_start + _ahead * (_isComingBack ? Distance - _way : _way));
}

}  // namespace game
