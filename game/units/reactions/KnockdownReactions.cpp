/*
 * Takes a unit through a knockdown in four reactions, from the launch to getting up. In the first
 * three, OnComplete() hands new data for the next stage to the combat manager, so an interrupted
 * stage doesn't lead to the next one. Each stage marks the unit with attributes, which its cleanup
 * takes off on success and on interruption alike, except that the dying and the dead stay marked
 * as lying. The unit's layer changes along the way too: the flight uses the skill layer, and later
 * steps restore the usual one.
 */
#include "game/units/reactions/KnockdownReactions.h"

#include <algorithm>
#include <array>
#include <glm/geometric.hpp>

#include "engine/animation/AnimatorController.h"
#include "engine/base/Geometry.h"
#include "engine/base/Log.h"
#include "engine/base/Math.h"
#include "engine/loop/Clock.h"
#include "engine/loop/Waits.h"
#include "engine/physics/Physics.h"
#include "engine/scene/Layers.h"
#include "engine/scene/Transform.h"
#include "game/common/routines/ICoroutineContainer.h"
#include "game/units/IDamagable.h"
#include "game/units/IUnit.h"
#include "game/units/UnitLayerUtility.h"
#include "game/units/animator/IUnitAnimator.h"
#include "game/units/attributes/IUnitAttributesState.h"
#include "game/units/body/IUnitBody.h"
#include "game/units/combat/ICombatManager.h"
#include "game/units/damage/DamageObject.h"
#include "game/units/death/IDeathHandler.h"
#include "game/units/movement/AsyncTaskExtensions.h"
#include "game/units/movement/IUnitMovement.h"
#include "game/units/skills/IActiveSkillsManager.h"
#include "game/units/skills/IPassiveSkillsManager.h"
#include "game/units/state/IUnitState.h"
#include "game/units/stats/HealthSystem.h"
#include "game/units/stats/IUnitStats.h"

namespace game {
namespace {

using Known = UnitAttributesUtility;

constexpr const char* KnockdownUpKey = "KnockDown_Up";
constexpr const char* KnockdownDownKey = "KnockDown_Down";
constexpr const char* KnockdownEndKey = "KnockDown_End";
// Hash of the same trigger as KnockdownEndKey, so the two strings must be changed together.
constexpr int KnockDownEnd = NameHash("KnockDown_End");
constexpr const char* StandUpKey = "StandUp";

constexpr Vector2 ThrownBack{8, 5.5f};      // m/s: backwards, and up
constexpr float ApplyForceDuration = 0.1f;  // s, at least
constexpr float LongestLaunch = 1;          // s: a ceiling may hold it down

// TakingDamage is listed because RequestKnockdown() applies it. FlyingUp comes only after the
// launch, so an early interruption may remove it before it was ever set.
const std::array FlyingUpAttributesToRemove{Known::FlyingUp, Known::TakingDamage};
const std::array FlyingDownAttributes{Known::InAir, Known::FlyingDown};
// Any of these keeps a unit marked as lying when its time on the ground ends.
const std::array DyingAttributes{Known::Dying, Known::Dead, Known::TakingDamage};

IUnitAttributesState& AttributesOf(const IUnit* unit) { return *unit->State()->Attributes(); }

// The span covers just this one local pointer, so it is valid only during the call.
void StartNext(IUnit* unit, std::shared_ptr<UnitReactionData> next) {
    unit->CombatManager()->StartReactions({&next, 1});
}
// Returns the length that the callers wait for. It is 0 without an animator, which leaves only
// their fixed delays.
float Play(IUnit* unit, const char* trigger, int index) {
    return unit->HasAnimator() ? unit->Animator()->SetTrigger(trigger, index) : 0;
}
/// Lying on his back, he takes up much room behind his feet: near a wall he flies less far, or bounces off it.
void StayOffWalls(IUnitBody& body) {
    constexpr float Lying = 1.5f, Ahead = 2;       // m behind his feet: the room he needs; where a wall slows him
    constexpr float Knee = 0.5f;                   // m
    constexpr float Soft = 0.25f, FastestOff = 3;  // s, m/s
    const Vector3 forward = body.Forward();
    std::array<RayHit, 1> wall;
    // The ray runs backwards from knee height for 3.5 m; a wall further off changes nothing.
    if (Physics::Raycast(body.Position() + Vector3{0, Knee, 0}, -forward, Lying + Ahead, MaskOf(Layer::Environment),
                         wall, Triggers::Ignore) == 0) {
        return;
    }
    // The highest backward speed allowed falls with the distance to the wall: 8 m/s at 3.5 m,
    // which is the full ThrownBack speed, 2 m/s at 2 m and none at 1.5 m. Closer still it turns
    // negative, which pushes him off the wall: 2 m/s at 1 m, and no more than 3 m/s from 0.75 m
    // inwards.
    const float most = std::max((wall[0].Distance - Lying) / Soft, -FastestOff);
    const Vector3 velocity = body.Velocity();
    const float back = -glm::dot(velocity, forward);
    // Only the excess along the body's axis is taken out, so height and sideways speed stay as
    // they are. Flying back at 8 m/s where 2 are allowed, he gets 6 m/s forwards.
    if (back > most) body.SetVelocity(velocity + forward * (back - most));
}
void TurnSkinToBody(IUnit* unit) {
    if (unit->HasAnimator()) unit->Animator()->SkinTransform()->SetLocalRotation({1, 0, 0, 0});
}

}  // namespace

// ---- up

void KnockdownReaction::Start() {
    const std::shared_ptr<const DamageObject> last = Unit->Stats()->LastHit().damage;
    // Without a recorded hit there is no attacker to turn to, so the run ends as failed and no
    // fall follows.
    if (last == nullptr) {
        Interrupt();
        return;
    }
    _inflictor = last->TemporaryData().Inflictor;
    RequestKnockdown(0);
}

void KnockdownReaction::RequestKnockdown(int knockDownType) {
    StopRoutine();
    PrepareUnit();
    AttributesOf(Unit).TryApply(Known::TakingDamage);
    CoroutineContainer.Start(KnockDownSequence(knockDownType));
}

void KnockdownReaction::PrepareUnit() {
    if (Unit->Body()->Transform() == nullptr) return;
    UnitLayerUtility::UseSkillLayer(Unit->Body());
    Unit->Movement()->StopMove();
}

bool KnockdownReaction::FliesOver() const { return Data()->overAttacker != Vector2{0}; }

Vector3 KnockdownReaction::GetLaunchVelocity() const {
    const Vector3 forward = Unit->Body()->Forward();
    const Vector2 speed = FliesOver() ? Data()->overAttacker : ThrownBack;
    // The first number is the speed backwards, the second the speed upwards. Facing along z,
    // ThrownBack gives (0, 5.5, -8).
    return {-speed.x * forward.x, speed.y, -speed.x * forward.z};
}

Routine KnockdownReaction::KnockDownSequence(int knockDownType) {
    IUnitBody& body = *Unit->Body();
    if (_inflictor) {
        Vector3 towards = _inflictor->Body()->Position() - body.Position();
        towards.y = 0;
        // The launch is backwards in both cases. Facing the attacker, he is thrown away from him;
        // with his back turned, he flies over him. If both stand on the same spot there is no
        // direction to take, and he keeps his own.
        if (!IsSamePlace(towards, Vector3{0})) body.Transform()->SetForward(FliesOver() ? -towards : towards);
        TurnSkinToBody(Unit);
        co_await NextFrame{};
    }
    // Repeated after the frame's wait, and done for the first time if there is no attacker.
    TurnSkinToBody(Unit);
    body.SetGravity(true);
    Play(Unit, KnockdownUpKey, knockDownType);
    co_await AfterPhysicsStep{};

    // The launch speed is set anew in each frame for at least 0.1 s, and for as long as the body
    // still touches the ground, but no longer than about 1 s.
    for (float time = 0; time < ApplyForceDuration || (body.IsGrounded() && time < LongestLaunch);) {
        time += Clock::Delta();
        body.SetVelocity(GetLaunchVelocity());
        StayOffWalls(body);
        body.ApplyVelocity(Clock::Delta());
        co_await NextFrame{};
    }
    AttributesOf(Unit).TryApply(Known::FlyingUp);
    body.SetVelocity(GetLaunchVelocity());  // his movement on the ground may have changed it meanwhile
    // The loop below ends only when the vertical speed turns negative, which is what this gravity
    // is for. The task isn't awaited and may outlive the reaction, hence the Ref and the check of
    // the status.
    AsyncTaskExtensions::ApplyGravityUntil(Unit, [self = Ref(this)] {
        return self != nullptr && self->Status() == SkillStatus::Running;
    }).Forget();
    while (body.Velocity().y >= 0) {
        StayOffWalls(body);
        body.ApplyVelocity(Clock::Delta());
        co_await NextFrame{};
    }
    AttributesOf(Unit).TryRemove(Known::FlyingUp);
    Complete();
}

void KnockdownReaction::OnComplete() {
    // The fall is requested while this reaction still counts as running, since Complete() sets the
    // success only after OnComplete().
    StartFallingDown();
    RemoveAllProperties();
}
void KnockdownReaction::StartFallingDown() { StartNext(Unit, std::make_shared<FallDownReactionData>()); }

void KnockdownReaction::RemoveAllProperties() {
    // A dying unit keeps the skill layer.
    if (!AttributesOf(Unit).Has(Known::Dying)) UnitLayerUtility::RestoreLayer(Unit);
    AttributesOf(Unit).TryRemove(FlyingUpAttributesToRemove);
}

// ---- down

void FallDownReaction::Start() { CoroutineContainer.Start(FallSequence(0)); }

void FallDownReaction::PrepareState() {
    UnitLayerUtility::UseSkillLayer(Unit->Body());
    Unit->Body()->SetGravity(true);
}

Routine FallDownReaction::FallSequence(int fallingAnimation) {
    IUnitBody& body = *Unit->Body();
    body.MoveBodyToAnimator();
    AttributesOf(Unit).TryApply(FlyingDownAttributes);
    PrepareState();
    Play(Unit, KnockdownDownKey, fallingAnimation);
    // The Ref must be tested first, as the other conditions read through it. Gravity ends on
    // landing, when the unit is gone or when the reaction is over.
    AsyncTaskExtensions::ApplyGravityUntil(Unit, [self = Ref(this)] {
        return self != nullptr && self->Unit->IsExist() && !self->Unit->Body()->IsGrounded() &&
               self->Status() == SkillStatus::Running;
    }).Forget();
    while (!body.IsGrounded()) {
        StayOffWalls(body);
        body.ApplyVelocity(Clock::Delta());
        co_await NextFrame{};
    }
    Complete();
}

void FallDownReaction::OnComplete() {
    StartGroundHitReaction();
    ResetState();
}
void FallDownReaction::StartGroundHitReaction() { StartNext(Unit, std::make_shared<GroundHitReactionData>()); }

void FallDownReaction::ResetState() {
    // With RestoreUnitLayerOnGroundHit set, the layer is left for
    // GroundHitReaction::ReactionEnded() to restore.
    if (!AttributesOf(Unit).HasAny(std::array{Known::Dying, Known::RestoreUnitLayerOnGroundHit})) {
        UnitLayerUtility::RestoreLayer(Unit);
    }
    AttributesOf(Unit).TryRemove(FlyingDownAttributes);
}

// ---- on the ground

bool GroundHitReaction::HasConfiguredAnimation(const AnimatorTriggerInfo& trigger) {
    // A value of 2 under this name plays variant 2; a negative value or another trigger makes
    // Start() fall back to 0.
    return trigger.parameterName == KnockdownEndKey && trigger.parameterValue >= 0;
}

void GroundHitReaction::Start() {
    const AnimatorTriggerInfo& animation = Data()->KnockDownAnimation;
    if (Unit->IsPlayer() && Unit->Stats()->LastHit().damage == nullptr) {
        Interrupt();
        return;
    }
    CoroutineContainer.Start(GroundHit(HasConfiguredAnimation(animation) ? animation.parameterValue : 0));
}

Routine GroundHitReaction::GroundHit(int knockDownAnimationIndex) {
    constexpr float LiesOn = 0.3f;  // s after the animation
    AttributesOf(Unit).TryApply(Known::Laying);
    // Clears a trigger that may be left from an earlier fall; the new one is set a frame later.
    if (Unit->HasAnimator()) Unit->Animator()->ResetTrigger(KnockDownEnd);
    PlayGroundHitEffects();
    co_await NextFrame{};
    const float duration = Play(Unit, KnockdownEndKey, knockDownAnimationIndex);
    if (IsFatalFall(Unit)) DieOfTheFall();
    if (const std::shared_ptr<DamageObject> damage = Data()->GroundHitDamage) {
        // This reaction ends before the damage is dealt, so whatever the hit starts finds it no
        // longer running. Interrupting also means that standing up isn't requested from here.
        Interrupt();
        dynamic_cast<IDamagable&>(*Unit).TakeHit(DamageObject::Instantiate(damage.get()));
        co_return;
    }
    co_await Seconds{duration + LiesOn};
    Complete();
}

void GroundHitReaction::PlayGroundHitEffects() {
    Unit->Movement()->StopMove();
    if (!Unit->HasAnimator()) return;
    Unit->Animator()->CamShake(0.3f);
    Unit->Animator()->ShowDustEffectLand(0.5f);
}

bool GroundHitReaction::IsFatalFall(const IUnit* unit) {
    if (unit->IsPlayer() || AttributesOf(unit).Has(Known::IgnoreFallDamage)) return false;
    const float height = unit->Body()->StartFallingPosition().y - unit->Body()->Position().y;
    // A unit 1.8 m tall dies of a drop of 9 m or more, measured from where the fall began to where
    // it is now.
    return height >= 5 * unit->Body()->Height();
}

void GroundHitReaction::DieOfTheFall() {
    Unit->Health()->Subtract(Truncate(Unit->Health()->MaxHp()));
    ICombatManager* combat = Unit->CombatManager();
    // Either manager may be absent. Both are reset before the unit is marked as dying and its
    // death is requested.
    if (combat->ActiveSkills() != nullptr) combat->ActiveSkills()->Reset();
    if (combat->PassiveSkills() != nullptr) combat->PassiveSkills()->Reset();
    AttributesOf(Unit).TryApply(Known::Dying);
    Unit->DeathHandler()->RequestDeath("");
}

void GroundHitReaction::OnComplete() {
    if (Unit->HasAnimator()) Unit->Animator()->ResetTrigger(KnockDownEnd);
    // The cleanup has to come first here: StandUpReaction applies Laying again when it starts, and
    // a later cleanup could take that away.
    ReactionEnded();
    StartStandUpReaction();
}
void GroundHitReaction::StartStandUpReaction() { StartNext(Unit, std::make_shared<StandUpReactionData>()); }

void GroundHitReaction::ReactionEnded() {
    StopRoutine();
    IUnitAttributesState& attributes = AttributesOf(Unit);
    if (!attributes.HasAny(DyingAttributes)) attributes.TryRemove(Known::Laying);
    if (!attributes.Has(Known::RestoreUnitLayerOnGroundHit)) return;
    attributes.TryRemove(Known::RestoreUnitLayerOnGroundHit);
    UnitLayerUtility::RestoreLayer(Unit);
}

// ---- and back up

void StandUpReaction::Start() {
    UnitLayerUtility::RestoreLayer(Unit);
    AttributesOf(Unit).TryApply(Known::Laying);
    if (!CheckDeath()) CoroutineContainer.Start(StandUpSequence());
}

// Called before getting up and again after the animation, as the unit may be killed meanwhile. If
// true, the reaction has already been interrupted and mustn't be completed as well.
bool StandUpReaction::CheckDeath() {
    if (!AttributesOf(Unit).HasAny(Known::DeadAttributes)) return false;
    Unit->DeathHandler()->Death("");
    Interrupt();
    return true;
}

Routine StandUpReaction::StandUpSequence() {
    AttributesOf(Unit).TryApply(Known::Laying);
    co_await Seconds{Data()->standUpDelay};
    if (Unit->HasAnimator()) Unit->Animator()->ResetTrigger(StandUpKey);
    const float duration = Play(Unit, StandUpKey, Data()->standUpIndex);
    // The new mark is set before the old one is removed, so the unit is never without both on its
    // way up.
    AttributesOf(Unit).TryApply(Known::StandingUp);
    AttributesOf(Unit).TryRemove(Known::Laying);
    co_await Seconds{duration};
    if (!CheckDeath()) Complete();
}

void StandUpReaction::ReactionEnded() {
    AttributesOf(Unit).TryRemove(Known::StandingUp);
    // The dead stay down: a corpse no longer marked as lying would fall once more.
    if (!AttributesOf(Unit).HasAny(Known::DeadAttributes)) AttributesOf(Unit).TryRemove(Known::Laying);
}

}  // namespace game
