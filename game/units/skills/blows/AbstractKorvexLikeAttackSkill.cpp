#include "game/units/skills/blows/AbstractKorvexLikeAttackSkill.h"

#include <algorithm>
#include <array>
#include <cmath>

#include "engine/base/Geometry.h"
#include "engine/loop/Clock.h"
#include "engine/scene/SceneObject.h"
#include "game/units/IDamagable.h"
#include "game/units/IUnit.h"
#include "game/units/UnitUtils.h"
#include "game/units/animator/AnimatorEvents.h"
#include "game/units/animator/IUnitAnimator.h"
#include "game/units/animator/MeleeAttacksListener.h"
#include "game/units/animator/UnitAnimatorPreset.h"
#include "game/units/attributes/IUnitAttributesState.h"
#include "game/units/body/IUnitBody.h"
#include "game/units/combat/ICombatManager.h"
#include "game/units/movement/IUnitMovement.h"
#include "game/units/shooting/IWeaponController.h"
#include "game/units/state/IUnitState.h"

namespace game {

using Known = UnitAttributesUtility;

const std::array AttributesToRemoveOnFinal{Known::UsingBaseAttack, Known::ForceMoving};

// ---- start and end

bool AbstractKorvexLikeAttackSkill::IsAvailable(std::string_view family, ButtonState buttonState) {
    const IWeaponController* weapons = Unit->WeaponController();
    return (weapons == nullptr || !weapons->HasWeapon()) && ActiveSkillOf::IsAvailable(family, buttonState);
}

void AbstractKorvexLikeAttackSkill::OnUse(ButtonState) {
    _meleeAttacksListener = nullptr;
    if (Data.useAttackColliders && Unit->HasAnimator()) {
        _meleeAttacksListener = Unit->Animator()->SkinTransform()->Object().Get<IMeleeAttacksListener>();
    }
    if (_meleeAttacksListener) {
        _hits = _meleeAttacksListener->OnTriggerDamagable().Subscribe(
            {this, &AbstractKorvexLikeAttackSkill::OnTriggerMeleeAttack});
    }
    Unit->State()->Attributes()->TryApply(Known::UsingBaseAttack);
    RegisterAnimatorEvents();
    StartSkillSequence();
}

void AbstractKorvexLikeAttackSkill::Interrupt() {
    Unit->State()->Attributes()->TryRemove(Known::ForceMoving);
    ActiveSkillOf::Interrupt();
}

void AbstractKorvexLikeAttackSkill::FinalizeSkill() {
    _hits.End();
    if (_meleeAttacksListener) _meleeAttacksListener->DisableAll();
    SetSpeedLimit(FullSpeed);
    Unit->State()->SetLookDirectionOverride(Vector2{0});
    Unit->State()->Attributes()->TryRemove(AttributesToRemoveOnFinal);
    Unit->State()->SetDisableMovementInput(false);
    UnregisterAnimatorEvents();
    ActiveSkillOf::FinalizeSkill();
}

// ---- hits

void AbstractKorvexLikeAttackSkill::AnimatorEventsListener(const std::string& eventName) {
    if (_meleeAttacksListener || _cachedDamage == nullptr || eventName != AnimatorEventsConfig::CHECK_FOR_HIT) return;
    if (Unit->State()->Attributes()->HasAny(Known::DeadAttributes)) return;  // the dead don't strike any more
    _cachedDamage->TemporaryData().SparesPassersBy = SparesPassersBy();
    const std::span<IUnit* const> hitUnits = Unit->CombatManager()->TrySendDamage(_cachedDamage.get());
    if (const EffectPreset* effect = ComboState->Combo().effectOfHit; effect != nullptr && !hitUnits.empty()) {
        Unit->Animator()->CreateAndPlayEffect(*effect);
    }
    TrySetTarget(hitUnits);
}

void AbstractKorvexLikeAttackSkill::OnTriggerMeleeAttack(IDamagable* hit) {
    if (_cachedDamage != nullptr) hit->TakeHit(DamageObject::Instantiate(_cachedDamage.get()));
    _meleeAttacksListener->DisableAll();
}

// ---- a combo

Routine AbstractKorvexLikeAttackSkill::ComboAttackSequence() {
    while (ComboState->CanExecuteAttack() && Unit->State()->IsOnGround() && ContinueAttack) {
        if (IsWorthADash(ComboState->ClosestTarget.Get(), Data.strafeDistance)) {
            co_await CloseIn(ComboState->ClosestTarget);
        } else {
            SetSpeedLimit(BlowSpeed);
            ContinueAttack = false;
            co_await ExecuteAttackSequence();
        }
    }
}

Routine AbstractKorvexLikeAttackSkill::ExecuteAttackSequence() {
    const bool isMove = IsUnitMove();
    Unit->State()->SetDisableMovementInput(!isMove);
    ComboState->PrepareNextAttack(isMove);
    _cachedDamage.reset(ConstructDamage(*ComboState->CurrentAttack()));
    _cachedDamage->data.damage *= Power();
    // A blow that knocks people down also interrupts those who take light ones without flinching.
    if (!_cachedDamage->reactions.Reactions.empty()) ++_cachedDamage->TemporaryData().Priority;
    const float duration = Unit->HasAnimator() ? Unit->Animator()->SetTrigger(_cachedDamage->attackTrigger) : 0;
    co_await PlayAttackAnimation(duration, isMove);
    EndMove();
    AttackExecuted();
}

void AbstractKorvexLikeAttackSkill::BeginDashCombo(IUnit* target) {
    SetSpeedLimit(FullSpeed);
    ComboState.emplace(Data.RandomDashCombo(), target);
    Unit->State()->SetDisableMovementInput(true);
    if (target != nullptr) Unit->Movement()->LookAtTarget(target->Body()->Position(), true);
}

void AbstractKorvexLikeAttackSkill::TryStrafeToClosestEnemy(bool isUnitMove, IUnit* target) {
    if (DistanceTo(target) > Data.strafeDistance) {
        Unit->State()->SetIsStrafe(false);
        Unit->State()->SetLookDirectionOverride(Vector2{0});
        return;
    }
    if (isUnitMove) {
        const Vector3 direction = DirectionTo(target);
        Unit->State()->SetLookDirectionOverride(Normalized(OnGround(direction)));
    } else {
        Unit->Movement()->LookAtTarget(target->Body()->Position(), true);
    }
    Unit->State()->SetIsStrafe(isUnitMove);
}

// ---- position and distance

void AbstractKorvexLikeAttackSkill::MoveTo(const IUnit* target) {
    const Vector3 direction = DirectionTo(target);
    Unit->Movement()->Move(OnGround(direction));
}
void AbstractKorvexLikeAttackSkill::EndMove() {
    Unit->State()->SetDisableMovementInput(false);
    Unit->State()->SetIsStrafe(false);
}

/// Measured along the ground if the target is within vertical reach, so that somebody on a crate or a car can be hit.
float AbstractKorvexLikeAttackSkill::DistanceTo(const IUnit* target) const {
    constexpr float Reach = 1.6f, Above = 0.6f, Leaning = 0.2f;  // m; he leans over the car on which the other stands
    const float distance = UnitUtils::DistanceBetweenCenters(Unit, target);
    if (distance == 0) return 0;
    const Vector3 way = target->Body()->Position() - UnitBody->Position();
    if (std::abs(way.y) >= Reach) return distance;
    return std::max(Length(OnGround(way)) - (way.y > Above ? Leaning : 0), 0.0f);
}
Vector3 AbstractKorvexLikeAttackSkill::DirectionTo(const IUnit* target) const {
    return UnitUtils::DirectionTo(Unit, target, Unit->State()->MoveSpeedMagnitudeLimit());
}
Vector3 AbstractKorvexLikeAttackSkill::GetClosestAttackPosition(const IUnit* target, Vector3 direction) const {
    return target->Body()->Position() - direction * (Data.meleeAttackDistance * 0.3f);
}
void AbstractKorvexLikeAttackSkill::KeepArmsLength(const IUnit* target) {
    constexpr float Nearest = 0.92f;  // share of the striking distance
    const float missing = Data.meleeAttackDistance * Nearest - DistanceTo(target);
    if (missing <= 0) return;
    const Vector3 toTarget = DirectionTo(target);
    const Vector3 back = -Normalized(Vector3{toTarget.x, 0, toTarget.z});
    UnitBody->ForceMoveTo(UnitBody->Position() + back * std::min(missing, Data.stickToTargetForce * Clock::Delta()));
}
float AbstractKorvexLikeAttackSkill::MomentOfFreedom() const {
    const UnitAnimatorPreset* preset = Unit->HasAnimator() ? Unit->Animator()->Preset() : nullptr;
    if (preset == nullptr || _cachedDamage == nullptr) return 0;
    const AnimatorTriggerInfo& blow = _cachedDamage->attackTrigger;
    return preset->GetDurationAfterHit(blow.parameterName, blow.parameterValue);
}
float AbstractKorvexLikeAttackSkill::MomentOfHit() const { return MomentOfFreedom() - UnitAnimatorPreset::AfterHit; }
bool AbstractKorvexLikeAttackSkill::IsWorthADash(const IUnit* target, float from) const {
    if (target == nullptr) return false;
    const float distance = DistanceTo(target);
    return distance > from && distance < LongestDash(target);
}
bool AbstractKorvexLikeAttackSkill::IsUnitMove() const {
    const Vector3 velocity = UnitBody->Velocity();
    return Length(OnGround(velocity)) > Data.standstillAttackMinimalSpeed;
}
void AbstractKorvexLikeAttackSkill::SetSpeedLimit(float limit) { Unit->State()->SetMoveSpeedMagnitudeLimit(limit); }

}  // namespace game
