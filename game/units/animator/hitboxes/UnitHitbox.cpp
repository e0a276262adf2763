/*
 * Takes hits on one part of the body and hands them to the unit that wears the skin. In TakeHit
 * the impact may start the ragdoll and choose a death animation, then the part's modificators
 * change the damage, then the unit gets it. A contact with a fast car is turned into a
 * DamageObject that goes the same way. A hit counts only after both SetOwner and OnStart, and
 * SetUp must come before OnStart, which fetches the modificators once. UnitHitboxes does that
 * setup for the limbs it finds through the animator.
 */
#include "game/units/animator/hitboxes/UnitHitbox.h"

#include "engine/animation/Animator.h"
#include "engine/base/Geometry.h"
#include "engine/loop/Clock.h"
#include "engine/physics/Collider.h"
#include "engine/physics/Contact.h"
#include "engine/scene/SceneObject.h"
#include "game/units/IUnit.h"
#include "game/units/UnitLayerUtility.h"
#include "game/units/animator/IUnitAnimator.h"
#include "game/units/animator/hitboxes/HitBoxConfigSet.h"
#include "game/units/attributes/UnitAttribute.h"
#include "game/units/body/IUnitBody.h"
#include "game/units/damage/DamageObject.h"
#include "game/units/damage/handlers/AttackModificators.h"
#include "game/units/ragdoll/IRagdoll.h"
#include "game/units/state/IUnitState.h"
#include "game/vehicles/IVehicle.h"
#include "game/vehicles/seats/IVehicleSeatSystem.h"

namespace game {

DESCRIBE(UnitHitbox, type, configSet)
DESCRIBE(UnitHitboxes, configSet)

using Kinds = DamageAttributesUtility;

void UnitHitbox::SetUp(HitBoxType ofType, const HitBoxConfigSet* configs) {
    type = ofType;
    configSet = configs;
}

void UnitHitbox::OnStart() {
    // The span points into the shared asset, so configSet must outlive this hitbox.
    if (configSet != nullptr) _damageModificators = configSet->GetAttackConfig(type);
    _isStarted = true;
}

void UnitHitbox::SetOwner(IUnit* unit) {
    _unit = unit;
    // Without a unit, _isPlayer keeps the value of the last owner.
    if (unit != nullptr) _isPlayer = unit->IsPlayer();
}

IDamagableMemory* UnitHitbox::DamagableMemory() const {
    // The cast is to a reference, so a unit that isn't IDamagable throws std::bad_cast instead of
    // giving nullptr.
    return _unit ? dynamic_cast<IDamagable&>(*_unit).DamagableMemory() : nullptr;
}

IRagdoll* UnitHitbox::Ragdoll() const {
    // The animator is checked for existence too, so callers only have to test the result for
    // nullptr.
    return _unit && _unit->HasAnimator() && _unit->Animator()->IsExist() ? _unit->Animator()->Ragdoll() : nullptr;
}

// ---- hits

void UnitHitbox::TakeHit(DamageObject* damage) {
    if (damage == nullptr) return;
    // The hitbox takes over the damage it is given: it either recycles it here or passes it on to
    // the unit below.
    if (!_unit || !_isStarted) {
        damage->Recycle();
        return;
    }
    // The impact comes first, so the modificators already see the chosen death animation and the
    // reduced force.
    if (damage->TemporaryData().ImpactData) TakeImpact(*damage);
    for (const auto& modificator : _damageModificators) modificator->Modify(*damage);
    dynamic_cast<IDamagable&>(*_unit).TakeHit(damage);
}

void UnitHitbox::TakeImpact(DamageObject& damage) {
    ImpactData& impact = *damage.TemporaryData().ImpactData;
    IRagdoll* ragdoll = Ragdoll();
    // A unit's own hit doesn't start its ragdoll here. The full force is compared with the
    // threshold and only then reduced: 25000 passes and reaches the ragdoll as 10. As impact is a
    // reference, the damage carries the reduced force from here on.
    if (ragdoll != nullptr && damage.TemporaryData().Inflictor != _unit && CanActivateRagdoll(impact.ImpactForce)) {
        impact.ImpactForce /= ReduceImpactForceForTakingDamage;
        ragdoll->Activate();
        ragdoll->TakeImpact(impact);
    }
    // Only ranged hits get a death animation and a hit box type. A ranged hit that is also an
    // explosion gets them too, but no bullet effect.
    if (!Kinds::HasAttribute(damage, Kinds::Ranged)) return;
    ChooseDeathAnimation(damage);
    damage.TemporaryData().HitBoxType = type;
    if (configSet == nullptr || Kinds::HasAttribute(damage, Kinds::Explosion) || !_unit->HasAnimator()) return;
    const std::string& effect = configSet->GetBulletHitEffect(type);
    if (!effect.empty()) _unit->Animator()->ShowHitEffect(effect, &GetTransform(), impact.ImpactPoint);
}

bool UnitHitbox::CanActivateRagdoll(Vector3 force) const {
    const IUnitState& state = *_unit->State();
    // The comparison is strict: a force of exactly 10000 doesn't start the ragdoll.
    return !UnitAttributesUtility::HasAttribute(_unit.Get(), UnitAttributesUtility::TornadoChallenge) &&
           !state.InVehicle() && !state.IsInShootingRange() && Length(force) > MinimalForceToActiveRagdoll;
}

void UnitHitbox::ChooseDeathAnimation(DamageObject& damage) const {
    const HitboxAnimationConfig* config = configSet == nullptr ? nullptr : configSet->TryGetAnimationConfig(type);
    if (config == nullptr) return;
    // ImpactData must be set; TakeHit checks that before it calls TakeImpact, which leads here.
    const Vector3 direction = damage.TemporaryData().ImpactData->ImpactDirection;
    if (const auto id = config->TryGetDeathId(_unit->Body()->Forward(), direction)) {
        damage.effects.deathAnimationIndex = *id;
    }
}

// ---- cars

void UnitHitbox::OnContactStarted(const Contact& contact) {
    constexpr float SlowestTouch = 4, SlowestCar = 15;  // m/s, km/h
    // The 4 m/s are the speed of the two bodies relative to each other. The car's own speed is a
    // separate test below, so running into a parked car does nothing.
    if (!_unit || _unit->State()->InVehicle() || contact.Other == nullptr ||
        contact.Other->Object().Layer() != UnitLayerUtility::CarLayer ||
        Length(contact.RelativeVelocity) < SlowestTouch) {
        return;
    }
    IRagdoll* ragdoll = Ragdoll();
    auto* vehicle = contact.Other->Object().GetInParents<IVehicle>(true);
    if (ragdoll == nullptr || vehicle == nullptr) return;
    const int speed = vehicle->SpeedKmH().Value();
    if (static_cast<float>(speed) < SlowestCar) return;

    // The ragdoll starts at each contact that gets this far, but force and damage count only once
    // per delay. After one at 10.0 s, a contact at 10.1 s stops below and one at 10.3 s goes on.
    // Each limb keeps its own time.
    ragdoll->Activate();
    if (_lastCollisionTime + TakingDamageDelay >= Clock::Time()) return;
    _lastCollisionTime = Clock::Time();
    // A contact without points is placed at the limb itself.
    const ImpactData impact{contact.Impulse / ReduceImpactForceForCollision,
                            contact.Points.empty() ? GetTransform().Position() : contact.Points[0].Point, Vector3{0}};
    ragdoll->TakeImpact(impact);
    DamageObject* damage = DamageObject::Instantiate();
    // 70 km/h cost 10 points, before the modificators of this part.
    damage->data.damage = static_cast<float>(speed) / ReduceCarDamage;
    const std::span<const DamageAttribute> attributes = vehicle->DamageAttributes();
    damage->data.Attributes.assign(attributes.begin(), attributes.end());
    // A vehicle without attributes of its own still marks the damage as done by a car.
    if (attributes.empty()) damage->data.Attributes = {Kinds::Car};
    const IVehicleSeatSystem* seats = vehicle->VehicleSeatSystem();
    damage->TemporaryData().Inflictor = seats == nullptr ? nullptr : seats->Driver();
    // TakeHit takes over the damage, so it must not be used after this call.
    TakeHit(damage);
}

// ---- for generated limbs

void UnitHitboxes::OnCreated() {
    using enum HumanBone;
    // This is coarser than the skeleton: the forearm counts as the hand and the whole leg as the
    // foot, so a config for these parts covers more than its name says.
    static constexpr std::pair<HumanBone, HitBoxType> Parts[] = {{Hips, HitBoxType::Chest},
                                                                 {Spine, HitBoxType::Chest},
                                                                 {Chest, HitBoxType::Chest},
                                                                 {UpperChest, HitBoxType::Chest},
                                                                 {Neck, HitBoxType::Head},
                                                                 {Head, HitBoxType::Head},
                                                                 {LeftUpperArm, HitBoxType::LeftArm},
                                                                 {LeftLowerArm, HitBoxType::LeftHand},
                                                                 {LeftHand, HitBoxType::LeftHand},
                                                                 {RightUpperArm, HitBoxType::RightArm},
                                                                 {RightLowerArm, HitBoxType::RightHand},
                                                                 {RightHand, HitBoxType::RightHand},
                                                                 {LeftUpperLeg, HitBoxType::LeftFoot},
                                                                 {LeftLowerLeg, HitBoxType::LeftFoot},
                                                                 {LeftFoot, HitBoxType::LeftFoot},
                                                                 {RightUpperLeg, HitBoxType::RightFoot},
                                                                 {RightLowerLeg, HitBoxType::RightFoot},
                                                                 {RightFoot, HitBoxType::RightFoot}};
    const auto* animator = Object().Get<Animator>();
    for (const auto& [bone, type] : Parts) {
        Transform* limb = animator == nullptr ? nullptr : animator->Bone(bone);
        // The colliders must be in place when this runs, or the limb gets no hitbox.
        if (limb == nullptr || limb->Object().Get<Collider>() == nullptr) continue;
        // A hitbox that is already there is reused, and its type and configs are replaced.
        limb->Object().GetOrAdd<UnitHitbox>()->SetUp(type, configSet);
    }
}

}  // namespace game
