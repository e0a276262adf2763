#include "game/activities/missions/environment/DetectUnitComponents.h"

#include "engine/animation/TrackTargets.h"
#include "engine/base/Geometry.h"
#include "engine/physics/Contact.h"
#include "engine/physics/SphereCollider.h"
#include "engine/scene/Layers.h"
#include "engine/scene/SceneObject.h"
#include "engine/scene/Transform.h"
#include "game/activities/missions/environment/UnitDetection.h"
#include "game/units/IUnit.h"
#include "game/units/UnitUtils.h"
#include "game/units/acrobatics/IAcrobatics.h"
#include "game/units/animator/IUnitAnimator.h"
#include "game/units/attributes/IUnitAttributesState.h"
#include "game/units/body/IUnitBody.h"
#include "game/units/combat/ICombatManager.h"
#include "game/units/ragdoll/IRagdoll.h"
#include "game/units/skills/IActiveSkill.h"
#include "game/units/skills/IActiveSkillsManager.h"
#include "game/units/state/IUnitState.h"

namespace game {

DESCRIBE(ComponentCall, Target, Call, Text)
DESCRIBE(AbstractDetectUnitComponent, playerDetectedEvent)
DESCRIBE_DERIVED(DetectUnitComponent, AbstractDetectUnitComponent)
DESCRIBE_DERIVED(DamageUnitComponent, AbstractDetectUnitComponent, damage)
DESCRIBE_DERIVED(UnitKillComponent, AbstractDetectUnitComponent)
DESCRIBE_DERIVED(RagdollActivatorComponent, AbstractDetectUnitComponent, ignoreImpulse)
DESCRIBE_DERIVED(TrampolineComponent, AbstractDetectUnitComponent, verticalForce, horizontalForce)

void AbstractDetectUnitComponent::OnStart() { Object().SetLayer(static_cast<int>(Layer::Environment)); }

void AbstractDetectUnitComponent::OnTriggerEntered(Collider& /*own*/, Collider& other) {
    if (IUnit* unit = UnitDetection::Find(other)) UnitDetected(*unit);
}

void AbstractDetectUnitComponent::OnContactStarted(const Contact& contact) {
    if (IUnit* unit = UnitDetection::FindByLimb(*contact.Other)) UnitDetected(*unit);
}

void AbstractDetectUnitComponent::CallUnitDetectEvent(IUnit& unit) {
    for (const ComponentCall& call : playerDetectedEvent) {
        if (call.Target) CallAnimationEvent(*call.Target, call.Call, call.Text);
    }
    _onUnitDetect(&unit);
}

void DetectUnitComponent::SetColliderRadius(float radius) {
    if (_sphereCollider == nullptr) _sphereCollider = Object().Add<SphereCollider>();
    _sphereCollider->SetTrigger(true);
    _sphereCollider->SetRadius(radius);
}

void DamageUnitComponent::UnitDetected(IUnit& unit) {
    UnitUtils::TakeDamage(&unit, damage);
    CallUnitDetectEvent(unit);
}

void UnitKillComponent::UnitDetected(IUnit& unit) {
    if (unit.State()->IsDead()) return;
    UnitUtils::Kill(&unit);
    CallUnitDetectEvent(unit);
}

void RagdollActivatorComponent::OnEnabled() { _lastPosition = GetTransform().Position(); }

void RagdollActivatorComponent::OnUpdate() {
    const Vector3 position = GetTransform().Position();
    _currentImpulse = position - _lastPosition;
    _lastPosition = position;
}

void RagdollActivatorComponent::UnitDetected(IUnit& unit) {
    const Vector3 toUnit = unit.Body()->ColliderCenter() - GetTransform().Position();
    const bool isMovingThere = Dot(Normalized(GetImpulse()), Normalized(toUnit)) > 0;
    IRagdoll* ragdoll = unit.HasAnimator() ? unit.Animator()->Ragdoll() : nullptr;
    if (ragdoll == nullptr || !(isMovingThere || ignoreImpulse)) return;
    ragdoll->Activate();
    ragdoll->TakeImpact(GetImpulse());
    CallUnitDetectEvent(unit);
}

void TrampolineComponent::OnTriggerEntered(Collider& own, Collider& other) {
    if (IUnit* player = UnitDetection::FindPlayer(other)) _player = player;
    AbstractDetectUnitComponent::OnTriggerEntered(own, other);
}
void TrampolineComponent::OnTriggerLeft(Collider& /*own*/, Collider& other) {
    if (UnitDetection::FindPlayer(other) != nullptr) _player = nullptr;
}
/// Somebody jumping onto it enters the trigger before landing, when he hasn't finished his last jump.
void TrampolineComponent::OnUpdate() {
    if (_player && _player->State()->IsOnGround()) UnitDetected(*_player);
}

void TrampolineComponent::UnitDetected(IUnit& unit) {
    IUnitAttributesState& attributes = *unit.State()->Attributes();
    const IRagdoll* ragdoll = unit.HasAnimator() ? unit.Animator()->Ragdoll() : nullptr;
    if (unit.Acrobatics() == nullptr || unit.State()->IsDead() || (ragdoll != nullptr && ragdoll->IsRagdolled()) ||
        attributes.Has(UnitAttributesUtility::HasTrampolineImpulse)) {
        return;
    }
    const Vector3 force = unit.Body()->Forward() * horizontalForce + Vector3{0, verticalForce, 0};
    attributes.TryApply(UnitAttributesUtility::HasTrampolineImpulse);
    const IActiveSkill* jump = unit.CombatManager()->ActiveSkills()->Get("JumpSkill");
    const bool isJumping = jump != nullptr && jump->Status() == SkillStatus::Running;
    if (!unit.Acrobatics()->IsPerformAction() || !isJumping) {
        unit.CombatManager()->InterruptAll();
        unit.Acrobatics()->Reset();
    }
    unit.Acrobatics()->TryJump();
    unit.Body()->SetVelocity(force);
    CallUnitDetectEvent(unit);
}

}  // namespace game
