/*
 * Carries a body through a climbing animation; derived skills supply the sequence and call Watch()
 * and Follow() from it. Root motion places the body from OnUse() until FinalizeSkill(), while
 * Follow() adds steps along two curves. If the watched obstacle moves too far, the skill is
 * interrupted and the ragdoll takes over.
 */
#include "game/units/skills/climbing/ClimbSkill.h"

#include "engine/loop/Clock.h"
#include "engine/loop/Waits.h"
#include "game/common/routines/CoroutineRunnerRoot.h"
#include "game/units/IUnit.h"
#include "game/units/acrobatics/AcrobaticProbes.h"
#include "game/units/animator/IUnitAnimator.h"
#include "game/units/body/IUnitBody.h"
#include "game/units/ragdoll/IRagdoll.h"

namespace game {

namespace {

constexpr float Tolerance = 0.5f;  // m that the obstacle can move without making him fall

// Turns a curve of absolute shares into the step since the last call, which progress remembers.
// From 0.2 to 0.5 with a total of 2 m it gives 0.6 m; from 0.5 back to 0.4 with a backwardScale of
// 10 it gives -2 m.
Vector3 StepOf(float& progress, const AnimationCurve& curve, float time, Vector3 total, float backwardScale) {
    const float value = curve.Evaluate(time);
    const float step = value - progress;
    progress = value;
    return total * (step < 0 ? step * backwardScale : step);
}

}  // namespace

ClimbSkill::ClimbSkill(IUnit* unit, const ActiveSkillModel& data)
    : AbstractActiveSkill(unit, data, nullptr),
      _transformMoveDetector(*CoroutineRunnerRoot::Instance().GetContainer()) {}
ClimbSkill::~ClimbSkill() { _transformMoveDetector.Recycle(); }

void ClimbSkill::OnUse(ButtonState) {
    // Subscribed before the sequence starts, so that no root update of its animation is missed.
    _rootUpdates = Unit->Animator()->OnRootUpdate().Subscribe({this, &ClimbSkill::UpdateRoot});
    StartSkillSequence();
}

void ClimbSkill::UpdateRoot(Vector3 rootPosition, Quaternion) { UnitBody->ForceMoveTo(rootPosition); }

void ClimbSkill::Watch(Transform* obstacle) {
    AcrobaticUtility::CheckTransformMovement(_transformMoveDetector, obstacle, {this, [this] { Interrupt(); }},
                                             Tolerance);
}

Routine ClimbSkill::Follow(Way way) {
    float vertical = 0, horizontal = 0, time = 0;
    const float duration = Unit->Animator()->SetTrigger(way.Animation);
    // A duration of 0 skips the loop, and with it the division.
    while (time < duration) {
        time += Clock::Delta();
        const float share = time / duration;
        UnitBody->Move(StepOf(vertical, way.VerticalCurve, share, way.Rise, way.BackwardScale) +
                       StepOf(horizontal, way.HorizontalCurve, share, way.Length, way.BackwardScale));
        co_await NextFrame{};
    }
}

void ClimbSkill::FinalizeSkill() {
    _transformMoveDetector.Stop();
    _rootUpdates.End();
    AbstractActiveSkill::FinalizeSkill();
}

void ClimbSkill::Interrupt() {
    AbstractActiveSkill::Interrupt();
    // A unit without a ragdoll doesn't fall; its skill just ends.
    if (Unit->HasAnimator() && Unit->Animator()->Ragdoll() != nullptr) Unit->Animator()->Ragdoll()->Activate();
}

}  // namespace game
