#include "game/units/ragdoll/Ragdoll.h"

#include <array>
#include <glm/geometric.hpp>

#include "engine/animation/Animator.h"
#include "engine/physics/Physics.h"
#include "engine/physics/RagdollRig.h"
#include "engine/scene/Layers.h"
#include "engine/scene/SceneObject.h"
#include "game/units/IUnit.h"
#include "game/units/attributes/IUnitAttributesState.h"
#include "game/units/damage/ImpactData.h"
#include "game/units/state/IUnitState.h"

namespace game {

namespace {

constexpr float RestSpeed = 1;  // m/s

}  // namespace

void Ragdoll::OnCreated() {
    if (_animator == nullptr) _animator = Object().GetInParents<Animator>(true);
    if (bodyParts.empty() && _animator != nullptr && _animator->Bone(HumanBone::Hips) != nullptr) {
        std::array<Transform*, HumanBoneCount> bones;
        for (int i = 0; i < HumanBoneCount; ++i) {
            bones[static_cast<std::size_t>(i)] = _animator->Bone(static_cast<HumanBone>(i));
        }
        RagdollRig* rig = Object().GetOrAdd<RagdollRig>();
        if (rig->Bodies().empty()) rig->Build(bones);
        bodyParts.assign(rig->Bodies().begin(), rig->Bodies().end());
    }
    if (_parentRigb == nullptr && !bodyParts.empty()) _parentRigb = bodyParts[0];
    if (Transform* root = RootTransform()) {
        if (_rootTransform == nullptr) _rootTransform = root->Parent();
        _rootPosition = root->LocalPosition();
        _rootRotation = root->LocalRotation();
    }
    SetLayer(static_cast<int>(Layer::Ragdoll));
}

void Ragdoll::OnStart() {
    if (state == RagdollState::animated) Restore();
}

void Ragdoll::OnUpdate() {
    if (_forceActive && !_isActiveRagdoll) Activate();
    _forceActive = false;
}

Transform* Ragdoll::RootTransform() const { return _parentRigb == nullptr ? nullptr : &_parentRigb->GetTransform(); }

void Ragdoll::SetOwner(IUnit* unit) { _unit = unit; }

bool Ragdoll::IsStabilized() const {
    // Bodies that only follow the animation don't count, or somebody following his own ragdoll would chase himself.
    return _parentRigb == nullptr || state == RagdollState::blendToAnim || _parentRigb->IsKinematic() ||
           glm::length(_parentRigb->Velocity()) < RestSpeed;
}

Vector3 Ragdoll::Position() const { return (_parentRigb == nullptr ? GetTransform() : *RootTransform()).Position(); }
Vector3 Ragdoll::Forward() const { return (_parentRigb == nullptr ? GetTransform() : *RootTransform()).Forward(); }

void Ragdoll::SetKinematic(bool value) {
    if (_animator != nullptr) {
        _animator->SetCulling(value ? AnimatorCulling::SkipTransforms : AnimatorCulling::AlwaysAnimate);
    }
    if (value == _isKinematic) return;
    _isKinematic = value;
    for (RigidBody* body : bodyParts) body->SetKinematic(value);
}

void Ragdoll::SetGravity(bool value) {
    if (value == _useGravity) return;
    _useGravity = value;
    for (RigidBody* body : bodyParts) body->SetUsesGravity(value);
}

void Ragdoll::SetLayer(int layer) {
    if (layer == _layer) return;
    _layer = layer;
    for (RigidBody* body : bodyParts) body->Object().SetLayer(layer);
}

void Ragdoll::Activate() {
    if (_isActiveRagdoll || _parentRigb == nullptr) return;
    if (_unit != nullptr && _unit->State() != nullptr &&
        _unit->State()->Attributes()->Has(UnitAttributesUtility::Invulnerable)) {
        return;
    }
    RootTransform()->SetParent(nullptr);
    _isActiveRagdoll = true;
    SetKinematic(false);
    SetGravity(true);
    SetLayer(static_cast<int>(Layer::Ragdoll));
    for (RigidBody* body : bodyParts) body->SetInterpolation(Interpolation::Interpolate);
    if (_animator != nullptr) _animator->SetEnabled(false);
    state = RagdollState::ragdolled;
    _onActivate();
}

void Ragdoll::BlendToAnim() {
    // The animation blends from the ragdoll's pose, so it must read that before the bodies are put away.
    if (state == RagdollState::ragdolled && _animator != nullptr) _animator->BlendFromBones();
    SetGravity(false);
    SetKinematic(true);
    SetLayer(static_cast<int>(Layer::Ragdoll));
    if (Transform* root = RootTransform()) {
        if (_rootTransform != nullptr) root->SetParent(_rootTransform.Get(), false);
        root->SetLocalPose(_rootPosition, _rootRotation);
    }
    if (state != RagdollState::animated && _animator != nullptr) _animator->SetEnabled(true);
    for (RigidBody* body : bodyParts) body->SetInterpolation(Interpolation::None);
    state = RagdollState::blendToAnim;
    Physics::SyncTransforms();
}

void Ragdoll::Restore() {
    _useGravity = true;  // makes sure that both calls reach every body
    _isKinematic = false;
    SetGravity(false);
    SetKinematic(true);
    _isActiveRagdoll = false;
    if (state != RagdollState::animated && _animator != nullptr) _animator->SetEnabled(true);
    for (RigidBody* body : bodyParts) {
        body->SetCollisionDetection(CollisionDetection::Discrete);
        body->SetInterpolation(Interpolation::None);
        body->ResetInertia();
    }
    state = RagdollState::animated;
}

void Ragdoll::Reset() {
    BlendToAnim();
    if (_animator != nullptr) _animator->BlendFromBones(0);  // he may be far from where he lay
    Restore();
}

void Ragdoll::TakeImpact(const ImpactData& impactData) {
    if (!_isActiveRagdoll) return;
    for (RigidBody* body : bodyParts) {
        body->AddForceAt(impactData.ImpactForce, impactData.ImpactPoint, ForceMode::Impulse);
    }
}

void Ragdoll::TakeImpact(Vector3 force) {
    if (!_isActiveRagdoll) return;
    for (RigidBody* body : bodyParts) body->AddForce(force, ForceMode::Impulse);
}

void Ragdoll::TryEnableKinematic() {
    if (_isActiveRagdoll) return;
    SetKinematic(true);
    SetGravity(false);
}

void Ragdoll::DisableKinematic() { SetKinematic(false); }

DESCRIBE(Ragdoll, _animator, _rootTransform, _parentRigb, bodyParts)

}  // namespace game
