/*
 * Implements the flinch, the stun and two reactions that are over before Start() returns. The
 * flinch and the stun mark the unit with an attribute, wait in a coroutine and take the mark off
 * again whether they complete or are interrupted. The flinch runs a second coroutine beside the
 * timer, which slides the unit away from its attacker.
 */
#include "game/units/reactions/HitReactions.h"

#include "engine/base/Geometry.h"
#include "engine/loop/Clock.h"
#include "engine/loop/Waits.h"
#include "engine/scene/Transform.h"
#include "game/common/routines/CoroutineExtention.h"
#include "game/common/routines/CoroutineRunnerRoot.h"
#include "game/units/IUnit.h"
#include "game/units/animator/IUnitAnimator.h"
#include "game/units/attributes/IUnitAttributesState.h"
#include "game/units/body/IUnitBody.h"
#include "game/units/combat/ICombatManager.h"
#include "game/units/damage/DamageObject.h"
#include "game/units/death/IDeathHandler.h"
#include "game/units/movement/IUnitMovement.h"
#include "game/units/shooting/IWeaponController.h"
#include "game/units/skills/IPassiveSkillsManager.h"
#include "game/units/state/IUnitState.h"
#include "game/units/stats/IUnitStats.h"

namespace game {

using Known = UnitAttributesUtility;

// ---- a flinch

HitReaction::HitReaction(IUnit* unit)
    : UnitReactionOf(unit), _distanceCoroutine(*CoroutineRunnerRoot::Instance().GetContainer()) {}
// The base destructor recycles only its own container, so the second one is given back here.
HitReaction::~HitReaction() { _distanceCoroutine.Recycle(); }

// The base calls this at the start and at both ends of a run, so the slide can't outlast the
// flinch.
void HitReaction::StopRoutine() {
    UnitReactionOf::StopRoutine();
    _distanceCoroutine.Stop();
}

void HitReaction::Start() {
    StopRoutine();
    Unit->State()->Attributes()->TryApply(Known::TakingDamage);
    Unit->Movement()->StopMove();
    // The animation's length sets that of the whole reaction; without an animator it is 0.
    float duration = Unit->HasAnimator() ? Unit->Animator()->TakeHit(Data()->hitIndex) : 0;
    // OnComplete() asks for the death again if the unit is marked as Dying by then.
    if (Data()->blockDeath) Unit->DeathHandler()->StopDeathRequest();
    if (!Data()->disableControlDistance && !Known::HasAttribute(Unit, Known::StaticUnit)) TryControlDistance(duration);
    CoroutineContainer.Start(CoroutineExtention::WaitAndStart(duration, {this, [this] { Complete(); }}));
}

void HitReaction::TryControlDistance(float duration) {
    const std::shared_ptr<const DamageObject> last = Unit->Stats()->LastHit().damage;
    if (last != nullptr) _distanceCoroutine.Start(ControlDistance(last->TemporaryData().Inflictor, duration));
}

Routine HitReaction::ControlDistance(Ref<IUnit> inflictor, float duration) {
    if (!Unit->IsExist() || inflictor == nullptr || Unit->IsPlayer()) co_return;
    // With radii of 0.4 m each, this is 1.3 m. At a distance of 0.9 m, the target lies 0.4 m
    // further out.
    const float desired = Unit->Body()->Radius() + inflictor->Body()->Radius() + DistanceToInflicter;
    Vector3 velocity{0};
    for (float time = 0; time <= duration;) {
        time += Clock::Delta();
        const Vector3 position = Unit->Body()->Position();
        // The attacker is checked again in each pass, as he may vanish while this coroutine waits.
        const Vector3 way = inflictor ? position - inflictor->Body()->Position() : Vector3{0};
        const float distance = Length(OnGround(way));
        // Only as far as an arm's length: a light blow isn't a shove.
        const Vector3 away = distance < desired ? Normalized(Vector3{way.x, 0, way.z}) : Vector3{0};
        const Vector3 next =
            SmoothDamp(position, position + away * (desired - distance), velocity, duration * 0.3f, Clock::Delta());
        // The step is computed before the wait and made after it, so the body has to be checked
        // again in between.
        co_await NextFrame{};
        if (Unit->Body()->Transform() == nullptr) co_return;
        if (away != Vector3{0}) Unit->Body()->ForceMoveTo(next);
    }
    Unit->Movement()->StopMove();
}

// Only a flinch that runs to its end moves the body to the animator and asks for the death of a
// dying unit; an interrupted one does neither.
void HitReaction::OnComplete() {
    Unit->Body()->MoveBodyToAnimator();
    _distanceCoroutine.Stop();
    Unit->State()->Attributes()->TryRemove(Known::TakingDamage);
    if (Known::HasAttribute(Unit, Known::Dying)) Unit->DeathHandler()->RequestDeath("");
}

void HitReaction::OnInterrupt() {
    Unit->State()->Attributes()->TryRemove(Known::TakingDamage);
    _distanceCoroutine.Stop();
}

// ---- stun

void StunnReaction::Start() {
    Unit->State()->Attributes()->TryApply(Known::Stunned);
    Unit->Movement()->StopMove();
    // The stun's length comes from the data, not from the animation, so a unit without an animator
    // recovers just the same.
    CoroutineContainer.Start(
        CoroutineExtention::WaitAndStart(Data()->recoveryDuration, {this, [this] { Complete(); }}));
    if (Unit->HasAnimator()) Unit->Animator()->SetTrigger(Data()->stunnAnimation);
}
void StunnReaction::StunEnded() { Unit->State()->Attributes()->TryRemove(Known::Stunned); }

// ---- instant reactions

void AddPassiveSkillReaction::Start() {
    IPassiveSkillsManager* skills = Unit->CombatManager()->PassiveSkills();
    // With no manager or no skill nothing is added, but the reaction still ends in success.
    if (skills != nullptr && Data()->PassiveSkillModel != nullptr) skills->Add(*Data()->PassiveSkillModel);
    Complete();
}

void DropWeaponReaction::Start() {
    DropWeapon();
    Complete();  // otherwise it would block the unit's skills for good
}
void DropWeaponReaction::DropWeapon() {
    if (Known::HasAttribute(Unit, Known::IgnoreDropWeapon)) return;
    IWeaponController* weapons = Unit->WeaponController();
    if (weapons != nullptr && weapons->HasWeapon()) weapons->UnequipCurrentWeapon();
}

}  // namespace game
