#include "game/units/animator/AbstractUnitAnimator.h"

#include <algorithm>
#include <cmath>

#include "engine/animation/Animator.h"
#include "engine/base/Errors.h"
#include "engine/render/ShapeRenderer.h"
#include "engine/scene/SceneObject.h"
#include "game/common/random/RandomUtility.h"
#include "game/units/IUnit.h"
#include "game/units/animator/AnimatorEvents.h"
#include "game/units/animator/AnimatorStateInfoHelper.h"
#include "game/units/animator/AnimatorTriggerInfo.h"
#include "game/units/animator/IUnitSkinPart.h"
#include "game/units/animator/UnitAnimatorPreset.h"
#include "game/units/animator/UnitAnimatorUtility.h"
#include "game/units/animator/UnitEquipment.h"
#include "game/units/animator/headIK/IHeadTrack.h"
#include "game/units/animator/weaponIK/ArmBonesProvider.h"
#include "game/units/animator/weaponIK/WeaponIKAdjust.h"
#include "game/units/attributes/IUnitAttributesState.h"
#include "game/units/body/SimpleBlobShadow.h"
#include "game/units/movement/IUnitMovement.h"
#include "game/units/ragdoll/IRagdoll.h"
#include "game/units/state/IUnitState.h"

namespace game {

namespace {

constexpr int MovementSpeedKey = NameHash("MovementSpeed");
constexpr const char* Triggers[] = {UnitAnimatorUtility::hitTrigger, UnitAnimatorUtility::deathTrigger2,
                                    UnitAnimatorUtility::standUpTrigger};
constexpr float FootHeight = 0.13f;  // m, where dust rises

}  // namespace

// ---- lifetime

void AbstractUnitAnimator::OnCreated() {
    if (animator == nullptr) animator = Object().GetInChildren<engine::Animator>(true);
    if (preset == nullptr) preset = UnitAnimatorPreset::Instance();
    InitializeComponents();
    if (animator == nullptr) return;
    if (!_aimPoint) _aimPoint = GetBone(HumanBone::Chest);
    _stateInfos.emplace(animator.Get());
    AnimatorStateInfoHelper::Register(this);
    AnimatorEventUtility::RegisterEvent({this, &AbstractUnitAnimator::AnimatorEvent},
                                        animator->Behaviours<StringAnimatorEvent>());
    animator->OnRootMotion().Add({this, &AbstractUnitAnimator::ReportRoot});
}

void AbstractUnitAnimator::InitializeComponents() {
    _equipment = Object().Get<IUnitEquipment>();
    if (_equipment == nullptr) _equipment = Object().Add<UnitEquipment>();
    _ragdoll = Object().GetInChildren<IRagdoll>(true);
    _headTrack = Object().GetInChildren<IHeadTrack>(true);
    _armBones = Object().GetInChildren<IArmBonesProvider>(true);
    _parts = Object().GetAllInChildren<IUnitSkinPart>(true);
    allRenderers = Object().GetAllInChildren<Renderer>(true);
    activeRenderers.clear();
    for (Renderer* renderer : allRenderers) {
        if (renderer->IsEnabled() && renderer->Object().IsActive()) activeRenderers.push_back(renderer);
    }
}

void AbstractUnitAnimator::OnDestroyed() {
    AnimatorStateInfoHelper::UnRegister(this);
    if (animator == nullptr) return;
    AnimatorEventUtility::RemoveEvent({this, &AbstractUnitAnimator::AnimatorEvent},
                                      animator->Behaviours<StringAnimatorEvent>());
}

void AbstractUnitAnimator::SetLinkedUnit(IUnit* unit) {
    _isStrafe = false;
    _attributeChanges.End();
    _unit = unit;
    if (unit != nullptr && unit->State() != nullptr) {
        _attributeChanges = unit->State()->Attributes()->OnAttributesChanged().Subscribe(
            {this, &AbstractUnitAnimator::AttributesChanged});
        AttributesChanged();
    }
    for (IUnitSkinPart* part : _parts) part->SetOwner(unit);
}

void AbstractUnitAnimator::Reset() {
    if (animator != nullptr && Object().IsActiveInHierarchy()) animator->Evaluate(0);
    if (_ragdoll != nullptr) _ragdoll->Reset();
    SetLinkedUnit(nullptr);
    if (animator == nullptr) return;
    ResetAllTriggers();
    if (_stateInfos) _stateInfos->Reset();
    animator->SetFloat(UnitAnimatorUtility::IdleSetIDHash, 0);
    animator->SetFloat(UnitAnimatorUtility::MoveSetIDHash, 0);
    for (const engine::AnimatorParameter& parameter : animator->Parameters()) {
        int hash = NameHash(parameter.Name);
        if (parameter.Kind == ParameterKind::Bool) animator->SetBool(hash, parameter.Default != 0);
        if (parameter.Kind == ParameterKind::Trigger) animator->ResetTrigger(hash);
    }
    animator->Restart();  // or its next wearer would start by getting up from this one's death
}

void AbstractUnitAnimator::AttributesChanged() {
    if (_unit == nullptr) return;
    const IUnitState* state = _unit->State();
    for (Renderer* renderer : activeRenderers) renderer->SetEnabled(!state->IsInvisible());
    if (SimpleBlobShadow* shadow = _unit->Shadow()) {
        shadow->ChangeVisibility(!state->IsInvisible() && state->IsOnGround() && !state->InVehicle());
    }
    SetAnimatorBool(UnitAnimatorUtility::CrouchAnimationKey, state->Attributes()->Has(UnitAttributesUtility::Crouch));
    if (!state->IsCinematicPlaying()) RefreshStyle();
}

void AbstractUnitAnimator::OnUpdate() {
    if (_unit == nullptr || _unit->State() == nullptr || _unit->State()->IsStrafe() == _isStrafe) return;
    _isStrafe = !_isStrafe;
    SetAnimatorBool(UnitAnimatorUtility::IsStrafeParameterHash, _isStrafe);
}

void AbstractUnitAnimator::ReportRoot() {
    if (_unit == nullptr || !_unit->IsActive() || !Object().IsActiveInHierarchy()) return;
    if (_unit->Movement() != nullptr && _unit->Movement()->DisableRootMotion()) return;
    _onRootUpdate(RootPosition(), RootRotation());
}

bool AbstractUnitAnimator::IsExist() const { return animator != nullptr; }
bool AbstractUnitAnimator::IsReady() const { return animator != nullptr && animator->IsInitialised(); }

// ---- parameters

void AbstractUnitAnimator::SetAnimatorBool(int parameter, bool value) {
    if (IsReady()) animator->SetBool(parameter, value);
}
void AbstractUnitAnimator::SetAnimatorFloat(int parameter, float value) {
    if (IsReady()) animator->SetFloat(parameter, value);
}
void AbstractUnitAnimator::SetAnimatorFloat(std::string_view parameter, float value) {
    SetAnimatorFloat(NameHash(parameter), value);
}
void AbstractUnitAnimator::SetAnimatorInt(int parameter, int value) {
    if (IsReady()) animator->SetInt(parameter, value);
}
void AbstractUnitAnimator::SetAnimatorInt(std::string_view parameter, int value) {
    SetAnimatorInt(NameHash(parameter), value);
}
void AbstractUnitAnimator::ToggleTrigger(int triggerHash) {
    if (IsReady()) animator->SetTrigger(triggerHash);
}
void AbstractUnitAnimator::ToggleTrigger(std::string_view trigger) { ToggleTrigger(NameHash(trigger)); }
void AbstractUnitAnimator::ResetTrigger(int triggerHash) {
    if (animator != nullptr) animator->ResetTrigger(triggerHash);
}
void AbstractUnitAnimator::ResetTrigger(std::string_view trigger) {
    if (IsReady()) animator->ResetTrigger(NameHash(trigger));
}
void AbstractUnitAnimator::ResetAllTriggers() {
    for (const char* trigger : Triggers) ResetTrigger(NameHash(trigger));
}
void AbstractUnitAnimator::InterruptFullBodyLayer() {
    if (animator != nullptr) animator->SetTrigger(UnitAnimatorUtility::InterruptFullBody);
}

void AbstractUnitAnimator::SetMovementSpeed(float speed) {
    if (std::abs(speed - _animatorMovementSpeed) <= 0.01f) return;
    _animatorMovementSpeed = speed;
    SetAnimatorFloat(MovementSpeedKey, speed);
}

void AbstractUnitAnimator::SetMovementDirection(Vector2 direction) {
    _animatorMoveSide = direction.x;
    _animatorMoveForward = direction.y;
    SetAnimatorFloat(UnitAnimatorUtility::MoveSideHash, direction.x);
    SetAnimatorFloat(UnitAnimatorUtility::MoveForwardHash, direction.y);
}

void AbstractUnitAnimator::SetTurnSpeed(float speed) {
    _animatorMoveSide = speed;
    SetAnimatorFloat(UnitAnimatorUtility::MoveSideHash, speed);
}

// ---- triggers

float AbstractUnitAnimator::SetTrigger(std::string_view trigger, int index) {
    ResetTrigger(trigger);
    int valid = preset->GetValidIndex(trigger, index);
    SetAnimatorInt(std::string(trigger) + "Id", valid);
    ToggleTrigger(trigger);
    return preset->GetDuration(trigger, valid);
}

float AbstractUnitAnimator::SetTrigger(const AnimatorTriggerInfo& triggerInfo) {
    return SetTrigger(triggerInfo.parameterName, triggerInfo.parameterValue);
}

float AbstractUnitAnimator::TakeHit(int dataHitIndex) {
    int index = dataHitIndex >= 0 ? dataHitIndex : RandomUtility::GetRandom(preset->defaultHits);
    SetAnimatorInt(UnitAnimatorUtility::HitIndexParameterHash, index);
    ToggleTrigger(UnitAnimatorUtility::hitTrigger);
    return preset->GetDuration(UnitAnimatorUtility::hitTrigger, index);
}

void AbstractUnitAnimator::SetDeathState(bool isDead, int lastHitDeathId) {
    if (lastHitDeathId < 0) lastHitDeathId = RandomUtility::GetRandom(preset->defaultDeaths);
    SetAnimatorInt(UnitAnimatorUtility::DeathTypeParameterHash, lastHitDeathId);
    SetAnimatorBool(UnitAnimatorUtility::DeathParameterHash, isDead);
    if (isDead) ToggleTrigger(UnitAnimatorUtility::deathTrigger2);
}

float AbstractUnitAnimator::GetDuration(std::string_view trigger, int index) const {
    return preset->GetDuration(trigger, index);
}
float AbstractUnitAnimator::GetDuration(const AnimatorTriggerInfo& triggerInfo) const {
    return preset->GetDuration(triggerInfo.parameterName, triggerInfo.parameterValue);
}
float AbstractUnitAnimator::GetDurationAfterHit(const AnimatorTriggerInfo& triggerInfo) const {
    return preset->GetDurationAfterHit(triggerInfo.parameterName, triggerInfo.parameterValue);
}

void AbstractUnitAnimator::RegisterAnimatorEvent(Delegate<void(const std::string&)> listener) {
    _animationEvent.Add(std::move(listener));
}
void AbstractUnitAnimator::UnregisterAnimatorEvent(const Delegate<void(const std::string&)>& listener) {
    _animationEvent.Remove(listener);
}

// ---- styles

UnitAnimationsStyle* AbstractUnitAnimator::Style() {
    IUnitState* state = _unit == nullptr ? nullptr : _unit->State();
    bool isInBattle = state == nullptr || state->InBattle().Value() || state->IsAim();
    if (!isInBattle && _relaxStyle) return &*_relaxStyle;
    return _battleStyle ? &*_battleStyle : nullptr;
}

void AbstractUnitAnimator::SetStyles(const UnitAnimationsStyle& style) {
    switch (style.StyleType()) {
        case UnitAnimationStyleType::Relax:
            _relaxStyle = style;
            break;
        case UnitAnimationStyleType::Battle:
            _battleStyle = style;
            break;
        default:
            throw ArgumentOutOfRangeError("There is no such style of animations");
    }
    if (!Object().IsActiveInHierarchy()) return;
    RefreshStyle();
    if (animator != nullptr) animator->Evaluate(0);
}

void AbstractUnitAnimator::RefreshStyle() {
    const UnitAnimationsStyle* style = Style();
    if (style == nullptr) return;
    SetAnimatorFloat(UnitAnimatorUtility::IdleSetIDHash, static_cast<float>(style->Idle()));
    SetAnimatorFloat(UnitAnimatorUtility::MoveSetIDHash, static_cast<float>(style->MoveStyle()));
}

// ---- the skin's parts and bones

Transform* AbstractUnitAnimator::SkinTransform() const { return IsEnded() ? nullptr : &GetTransform(); }

bool AbstractUnitAnimator::ApplyRootMotion() const { return animator != nullptr && animator->AppliesRootMotion(); }
void AbstractUnitAnimator::SetApplyRootMotion(bool apply) {
    if (animator != nullptr) animator->SetAppliesRootMotion(apply);
}

Renderer* AbstractUnitAnimator::SelectedSkin() const {
    auto shown = std::find_if(allRenderers.begin(), allRenderers.end(),
                              [](Renderer* renderer) { return dynamic_cast<ShapeRenderer*>(renderer) != nullptr; });
    return shown == allRenderers.end() ? nullptr : *shown;
}

Transform* AbstractUnitAnimator::GetBone(HumanBone bone) const {
    Transform* found = animator == nullptr ? nullptr : animator->Bone(bone);
    for (std::size_t i = 0; i < cachedBones.size() && found == nullptr; ++i) {
        if (cachedBones[i].humanBone == bone) found = cachedBones[i].boneTransform.Get();
    }
    return found;
}

Transform* AbstractUnitAnimator::GetBone(std::string_view customBone) const {
    return animator == nullptr ? nullptr : animator->GetTransform().Find(customBone);
}

Vector3 AbstractUnitAnimator::BodyPosition() const {
    Transform* chest = GetBone(HumanBone::UpperChest);
    return chest == nullptr ? Vector3{0} : chest->Position();
}

Vector3 AbstractUnitAnimator::FootPosition() const {
    return GetTransform().Position() + Vector3(0, FootHeight * GetTransform().LocalScale().y, 0);
}

Vector3 AbstractUnitAnimator::RootPosition() const {
    return animator == nullptr ? GetTransform().Position() : animator->RootPosition();
}
Vector3 AbstractUnitAnimator::DeltaPosition() const {
    return animator == nullptr ? Vector3{0} : animator->DeltaPosition();
}
Quaternion AbstractUnitAnimator::RootRotation() const {
    return animator == nullptr ? GetTransform().Rotation() : animator->RootRotation();
}

DESCRIBE(CachedBoneLink, humanBone, boneTransform)
DESCRIBE(AbstractUnitAnimator, preset, animator, _isMale, _weaponIKAdjust, _aimPoint, cachedBones)

}  // namespace game
