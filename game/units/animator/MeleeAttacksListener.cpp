#include "game/units/animator/MeleeAttacksListener.h"

#include "engine/animation/HumanBone.h"
#include "engine/base/Format.h"
#include "engine/physics/SphereCollider.h"
#include "engine/scene/SceneObject.h"
#include "game/common/log/DevLogs.h"
#include "game/units/IDamagable.h"
#include "game/units/UnitLayerUtility.h"
#include "game/units/animator/AnimatorEvents.h"
#include "game/units/animator/IUnitAnimator.h"

namespace game {

DESCRIBE(MeleeAttackCollider)
DESCRIBE(MeleeAttacksListener, UnitAnimator, colliderRadius, handOffset)

// ---- a fist

MeleeAttackCollider& MeleeAttackCollider::Initialize(AttackColliderType type, Transform* animatorRoot) {
    _type = type;
    _animatorRoot = animatorRoot;
    return *this;
}

void MeleeAttackCollider::SetActive(bool state) {
    _state = state;
    Object().SetActive(state);
}

/// Whether it belongs to the skin and its limbs, or to the unit wearing it.
bool MeleeAttackCollider::IsOwnBody(const Transform& touched) const {
    auto isBelow = [](const Transform* at, const Transform* top) {
        while (at != nullptr && at != top) at = at->Parent();
        return at != nullptr;
    };
    return _animatorRoot != nullptr &&
           (isBelow(&touched, _animatorRoot.Get()) || isBelow(_animatorRoot.Get(), &touched));
}

void MeleeAttackCollider::OnTriggerEntered(Collider&, Collider& other) {
    if (!_state) return;
    if (IsOwnBody(other.GetTransform())) return;
    auto* damagable = other.Object().Get<IDamagable>();
    if (damagable == nullptr) return;
    if (auto info = DevLogs::Info()) info.Log("Hit " + other.Object().Name());
    _onTriggerDamagable(damagable, this);
}

// ---- both fists

void MeleeAttacksListener::OnStart() {
    if (UnitAnimator == nullptr) UnitAnimator = Object().Get<IUnitAnimator>();
    _colliders = {CreateCollider(AttackColliderType::LeftHand, HumanBone::LeftHand),
                  CreateCollider(AttackColliderType::RightHand, HumanBone::RightHand)};
    DisableAll();
    _animationEvents = UnitAnimator->AnimationEvent().Subscribe({this, &MeleeAttacksListener::OnAnimatorEvent});
}

MeleeAttackCollider* MeleeAttacksListener::CreateCollider(AttackColliderType type, HumanBone bone) {
    const std::string name = Format("AttackCollider_{0}", NameOf(type));
    SceneObject* object = SceneObject::Create(name, UnitAnimator->GetBone(bone), false);
    object->SetLayer(UnitLayerUtility::DamagableLayer);
    object->GetTransform().SetLocalPosition(handOffset);
    auto* sphere = object->Add<SphereCollider>();
    sphere->SetTrigger(true);
    sphere->SetRadius(colliderRadius);
    MeleeAttackCollider& collider = object->Add<MeleeAttackCollider>()->Initialize(type, UnitAnimator->SkinTransform());
    collider.OnTriggerDamagable().Add({this, &MeleeAttacksListener::OnHandleTrigger});
    return &collider;
}

void MeleeAttacksListener::SetActive(AttackColliderType type, bool state) {
    for (MeleeAttackCollider* collider : _colliders) {
        if (collider->Type() != type) continue;
        collider->SetActive(state);
        return;
    }
}
void MeleeAttacksListener::SetActiveFist(bool state, bool isRight) {
    SetActive(isRight ? AttackColliderType::RightHand : AttackColliderType::LeftHand, state);
}
void MeleeAttacksListener::DisableAll() {
    for (MeleeAttackCollider* collider : _colliders) collider->SetActive(false);
}

void MeleeAttacksListener::OnAnimatorEvent(const std::string& eventName) {
    if (eventName == AnimatorEventsConfig::DisableAttackColliders) DisableAll();
    if (eventName == AnimatorEventsConfig::EnableLHandColliders) SetActive(AttackColliderType::LeftHand, true);
    if (eventName == AnimatorEventsConfig::EnableRHandColliders) SetActive(AttackColliderType::RightHand, true);
}

void MeleeAttacksListener::OnHandleTrigger(IDamagable* damagable, MeleeAttackCollider*) {
    _onTriggerDamagable(damagable);
}

}  // namespace game
