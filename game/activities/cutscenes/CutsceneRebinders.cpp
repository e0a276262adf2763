#include "game/activities/cutscenes/CutsceneRebinders.h"

#include <algorithm>
#include <functional>
#include <utility>

#include "engine/animation/Animator.h"
#include "engine/base/Errors.h"
#include "engine/camera/RigCamera.h"
#include "engine/container/ObjectResolver.h"
#include "engine/loop/Waits.h"
#include "engine/physics/Physics.h"
#include "engine/program/Application.h"
#include "engine/render/Camera.h"
#include "engine/render/Renderer.h"
#include "engine/timeline/TimelinePlayer.h"
#include "game/activities/cutscenes/CameraRenderActivatorComponent.h"
#include "game/activities/cutscenes/CutsceneRebindUtility.h"
#include "game/camera/ICameraManager.h"
#include "game/camera/IPlayerTransformFollower.h"
#include "game/camera/IThirdPersonCamera.h"
#include "game/city/traffic/driving/CarState.h"
#include "game/common/routines/CoroutineRunnerRoot.h"
#include "game/units/IUnit.h"
#include "game/units/UnitUtils.h"
#include "game/units/animator/IUnitAnimator.h"
#include "game/units/animator/UnitAnimatorUtility.h"
#include "game/units/attributes/IUnitAttributesState.h"
#include "game/units/attributes/UnitAttribute.h"
#include "game/units/body/IUnitBody.h"
#include "game/units/movement/IUnitMovement.h"
#include "game/units/player/IPlayerProvider.h"
#include "game/units/shooting/IWeaponController.h"
#include "game/units/state/IUnitState.h"
#include "game/vehicles/ICarAI.h"

namespace game {

DESCRIBE(UnitBoneRebinder, isPlayer, UnitProvider, targetBone, sourceBone)
DESCRIBE_DERIVED(UnitBoneTransformRebinder, UnitBoneRebinder)
DESCRIBE_DERIVED(UnitBoneGameObjectRebinder, UnitBoneRebinder)
DESCRIBE_DERIVED(UnitBoneAnimatorRebinder, UnitBoneRebinder)
DESCRIBE(UnitRebinder, bindOnlyFinalPosition, root, skin, finalAnimation, unitProvider)
DESCRIBE(UnitDisableRebinder, targetPosition, UnitProvider)
DESCRIBE(CarRebinder, rebindOnlyPosition, _root, CutsceneCarProvider)
DESCRIBE(CameraRebinder, cameraTransform, cameraAnimator)
DESCRIBE(ResetCutsceneCamera, useVirtualCamera, targetCamera, virtualCamera)
DESCRIBE(FollowUnitToTransform, TargetTransform, UnitProvider)
DESCRIBE(VirtualCameraLookAtRebinder, TargetVirtualCamera, CameraLookAtBone, unitProvider)
DESCRIBE(GameObjectRebinder, GameObject, Position, Rotation, TargetBone, unitProvider)
DESCRIBE(RenderingRebinder, cutsceneCamera)
DESCRIBE(PlatformDependantAnimatorConfig, platform, objectToReplace)
DESCRIBE(PlatformDependantAnimatorRebinder, cutsceneAnimator, configs)
DESCRIBE(PlatformDependantMaterialConfig, platform, materialToReplace)
DESCRIBE(PlatformDependantMaterialRebinder, Renderer, Configs)
DESCRIBE(CameraRenderActivatorComponent)

namespace {

template <class List> const auto* ForThisPlatform(const List& configs) {
    const RuntimePlatform platform = Application::IsPhone() ? RuntimePlatform::Phone : RuntimePlatform::Desktop;
    const auto found = std::ranges::find(configs, platform, [](const auto& config) { return config.platform; });
    return found == configs.end() ? nullptr : &*found;
}

IUnit& UnitOf(const ICutsceneUnitProvider& provider) {
    IUnit* unit = provider.Unit();
    if (unit == nullptr) throw InvalidOperationError("Unit for cutscene rebinding not found!");
    return *unit;
}
IUnitAttributesState& AttributesOf(const IUnit& unit) { return *unit.State()->Attributes(); }

Routine EachFrame(std::function<void()> step) {
    for (;; co_await NextFrame{}) step();
}

}  // namespace

// ---- tracks

void CutsceneRebindUtility::Rebind(TimelinePlayer& director, TimelineTarget keyObject, TimelineTarget replacement) {
    if (keyObject.Object() == nullptr) return;
    for (TimelinePlayer::Output& output : director.Outputs()) {
        if (output.Target.Object() != nullptr && output.Target == keyObject) {
            output.Target = replacement;
            return;
        }
    }
}
Animator* CutsceneRebindUtility::GetObjectAnimator(SceneObject& object) { return object.GetOrAdd<Animator>(); }

void AbstractCutsceneRebinder::Prepare(IObjectResolver& container) {
    if (!std::exchange(_isPrepared, true)) OnPrepare(container);
}
void AbstractCutsceneRebinder::Rebind(TimelinePlayer& director) {
    CutsceneRebindUtility::Rebind(director, KeyObject(), TargetObject());
}

void UnitBoneRebinder::OnPrepare(IObjectResolver& container) {
    if (UnitProvider != nullptr) UnitProvider->Prepare(container);
    _playerProvider = container.Resolve<IPlayerProvider>();
}
Transform* UnitBoneRebinder::Bone() const {
    const IUnit& unit = isPlayer ? *_playerProvider->Player() : UnitOf(*UnitProvider);
    return unit.Animator()->GetBone(targetBone);
}
SceneObject& UnitBoneRebinder::BoneObject() const {
    Transform* bone = Bone();
    if (bone == nullptr) throw InvalidOperationError("A cutscene's unit has no bone \"" + targetBone + "\"");
    return bone->Object();
}
TimelineTarget UnitBoneGameObjectRebinder::TargetObject() const { return &BoneObject(); }
TimelineTarget UnitBoneAnimatorRebinder::TargetObject() const {
    return CutsceneRebindUtility::GetObjectAnimator(BoneObject());
}

// ---- units

void UnitRebinder::Prepare(IObjectResolver& container) {
    if (_playerTransformFollower != nullptr) return;
    unitProvider->Prepare(container);
    _playerTransformFollower = container.Resolve<IPlayerTransformFollower>();
    root->Object().SetActive(bindOnlyFinalPosition);
}

void UnitRebinder::Rebind(TimelinePlayer& director) {
    IUnit& unit = UnitOf(*unitProvider);
    Transform& body = *unit.Body()->Transform();
    UnitUtils::TeleportTo(&unit, root->Position(), root->Rotation());  // also ends a fall
    AttributesOf(unit).TryApply(UnitAttributesUtility::CinematicPlaying);
    _isProtected = !AttributesOf(unit).Has(UnitAttributesUtility::Invulnerable);
    if (_isProtected) AttributesOf(unit).TryApply(UnitAttributesUtility::Invulnerable);  // as it can't defend itself
    unit.Movement()->SetDisableRootMotion(true);
    // The hero appears as he is, except for his gun and raised fists, which would spoil the scene.
    if (unit.IsPlayer() && unit.WeaponController() != nullptr) unit.WeaponController()->HideWeapon();
    if (unit.IsPlayer()) unit.Animator()->SetAnimatorFloat(UnitAnimatorUtility::IdleSetIDHash, 0);
    if (!finalAnimation.parameterName.empty()) unit.Animator()->SetTrigger(finalAnimation);
    if (bindOnlyFinalPosition) {
        unit.SetIsActive(false);
        AttributesOf(unit).TryApply(UnitAttributesUtility::Invisible);
        return;
    }
    CutsceneRebindUtility::Rebind(director, &root->Object(), &body);
    CutsceneRebindUtility::Rebind(director, CutsceneRebindUtility::GetObjectAnimator(root->Object()),
                                  CutsceneRebindUtility::GetObjectAnimator(body.Object()));
    SceneObject& skinObject = unit.Animator()->SkinTransform()->Object();
    skinObject.SetActive(true);  // a mission stage may have hidden it
    Animator* unitSkin = CutsceneRebindUtility::GetObjectAnimator(skinObject);
    unitSkin->GetTransform().SetLocalPosition(skin->GetTransform().LocalPosition());
    CutsceneRebindUtility::Rebind(director, skin.Get(), unitSkin);
}

void UnitRebinder::Complete() {
    IUnit* unit = unitProvider->Unit();
    if (unit == nullptr) return;  // gone meanwhile
    IUnitBody& body = *unit->Body();
    body.MoveToAnimator();
    AttributesOf(*unit).TryRemove(UnitAttributesUtility::CinematicPlaying);
    if (std::exchange(_isProtected, false)) AttributesOf(*unit).TryRemove(UnitAttributesUtility::Invulnerable);
    unit->Movement()->SetDisableRootMotion(false);
    if (unit->IsPlayer() && unit->WeaponController() != nullptr) unit->WeaponController()->ShowWeapon();
    _playerTransformFollower->Reset();
    if (bindOnlyFinalPosition) {
        unit->SetIsActive(true);
        body.ForceMoveTo(skin->GetTransform().Position());
        body.Transform()->SetRotation(skin->GetTransform().Rotation());
        AttributesOf(*unit).TryRemove(UnitAttributesUtility::Invisible);
    }
    if (!finalAnimation.parameterName.empty()) unit->Animator()->SetTrigger(finalAnimation);
    root->Object().SetActive(false);
}

void UnitDisableRebinder::Rebind(TimelinePlayer& /*director*/) {
    const IUnit& unit = UnitOf(*UnitProvider);
    AttributesOf(unit).TryApply(UnitAttributesUtility::CinematicPlaying);
    unit.Body()->Transform()->Object().SetActive(false);
}
void UnitDisableRebinder::Complete() {
    const IUnit* unit = UnitProvider->Unit();
    if (unit == nullptr) return;
    if (targetPosition) {
        unit->Body()->MoveAnimatorToBody();
        unit->Body()->Transform()->SetPose(targetPosition->Position(), targetPosition->Rotation());
    }
    AttributesOf(*unit).TryRemove(UnitAttributesUtility::CinematicPlaying);
    unit->Body()->Transform()->Object().SetActive(true);
}

void GameObjectRebinder::Rebind(TimelinePlayer& /*director*/) {
    if (!GameObject) return;
    Transform& prop = GameObject->GetTransform();
    prop.SetParent(UnitOf(*unitProvider).Animator()->GetBone(TargetBone));
    prop.SetLocalPosition(Position);
    prop.SetLocalRotation(FromEuler(Rotation));
}
void GameObjectRebinder::Complete() {
    if (GameObject) GameObject->Destroy();
}

// ---- cars

void CarRebinder::Prepare(IObjectResolver& container) { CutsceneCarProvider->Prepare(container); }
void CarRebinder::Rebind(TimelinePlayer& director) {
    ICarAI* car = CutsceneCarProvider->Car();
    if (car == nullptr) throw InvalidOperationError("Car for cutscene rebinding not found!");
    Transform& body = *car->State().Body;
    body.SetPose(_root->Position(), _root->Rotation());
    Physics::SyncTransforms();
    if (rebindOnlyPosition) {
        _root->Object().SetActive(false);
        return;
    }
    CutsceneRebindUtility::Rebind(director, &_root->Object(), &body.Object());
    CutsceneRebindUtility::Rebind(director, CutsceneRebindUtility::GetObjectAnimator(_root->Object()),
                                  CutsceneRebindUtility::GetObjectAnimator(body.Object()));
}

// ---- cameras

void CameraRebinder::Prepare(IObjectResolver& container) {
    if (_cameraManager != nullptr) return;
    _cameraManager = container.Resolve<ICameraManager>();
    cameraTransform->Object().SetActive(false);
}
void CameraRebinder::Rebind(TimelinePlayer& director) {
    _cameraManager->SetCamera(CameraType::None);
    SceneObject& camera = _cameraManager->GetCamera(CameraType::None)->GetTransform()->Object();
    CutsceneRebindUtility::Rebind(director, &cameraTransform->Object(), &camera);
    if (cameraAnimator) {
        CutsceneRebindUtility::Rebind(director, cameraAnimator.Get(), CutsceneRebindUtility::GetObjectAnimator(camera));
    }
}
void CameraRebinder::Complete() { _cameraManager->SetCamera(CameraType::Game); }

void CutsceneSynchronizer::Rebind(TimelinePlayer& /*director*/) {
    _routine.Stop();
    _routine = CoroutineRunnerRoot::Instance().StartCoroutine(EachFrame([this] { Synchronize(); }));
}

void ResetCutsceneCamera::Prepare(IObjectResolver& container) { _cameraManager = container.Resolve<ICameraManager>(); }
void ResetCutsceneCamera::Synchronize() {
    const Component* source = useVirtualCamera ? static_cast<Component*>(virtualCamera.Get()) : targetCamera.Get();
    if (source == nullptr || !source->Object().IsActiveInHierarchy()) return;
    const float fieldOfView = useVirtualCamera ? virtualCamera->FieldOfView : targetCamera->FieldOfView;
    IThirdPersonCamera* camera = _cameraManager->GetCamera(CameraType::None);
    camera->GetTransform()->SetPose(source->GetTransform().Position(), source->GetTransform().Rotation());
    camera->SetFOV(fieldOfView);
    _cameraManager->SetCurrentFOV(fieldOfView);
}

void FollowUnitToTransform::Synchronize() {
    const IUnit* unit = UnitProvider->Unit();  // nullptr: gone meanwhile
    if (unit == nullptr || !TargetTransform || !TargetTransform->Object().IsActiveInHierarchy()) return;
    unit->Body()->Transform()->SetPose(TargetTransform->Position(), TargetTransform->Rotation());
}

void VirtualCameraLookAtRebinder::Rebind(TimelinePlayer& /*director*/) {
    TargetVirtualCamera->SetLookAtTarget(UnitOf(*unitProvider).Animator()->GetBone(CameraLookAtBone));
}

void RenderingRebinder::Prepare(IObjectResolver& container) {
    cutsceneCamera->Object().GetOrAdd<CameraRenderActivatorComponent>()->SetCameraManager(
        container.Resolve<ICameraManager>());
}

void CameraRenderActivatorComponent::SetCameraManager(ICameraManager* cameraManager) {
    _cameraManager = cameraManager;
    if (Object().IsActiveInHierarchy()) SetIsRenderingActive(false);
}
void CameraRenderActivatorComponent::SetIsRenderingActive(bool isActive) {
    if (_cameraManager != nullptr) _cameraManager->SetIsRenderingActive(isActive);
}

// ---- platforms

void PlatformDependantAnimatorRebinder::OnPrepare(IObjectResolver& /*container*/) {
    const PlatformDependantAnimatorConfig* config = ForThisPlatform(configs);
    if (config == nullptr) return;
    const Transform& old = cutsceneAnimator->GetTransform();
    SceneObject* copy = SceneObject::Clone(*config->objectToReplace, old.Parent(), false);
    old.Object().SetActive(false);
    copy->GetTransform().SetLocalScale(old.LocalScale());
    copy->GetTransform().SetPose(old.Position(), old.Rotation());
    copy->SetActive(true);
    _targetAnimator = CutsceneRebindUtility::GetObjectAnimator(*copy);
}
TimelineTarget PlatformDependantAnimatorRebinder::KeyObject() const {
    return _targetAnimator ? TimelineTarget(cutsceneAnimator.Get()) : TimelineTarget();
}
TimelineTarget PlatformDependantAnimatorRebinder::TargetObject() const { return _targetAnimator.Get(); }

void PlatformDependantMaterialRebinder::Prepare(IObjectResolver& /*container*/) {
    if (const PlatformDependantMaterialConfig* config = ForThisPlatform(Configs)) {
        Renderer->SetMaterial(0, config->materialToReplace);
    }
}

}  // namespace game
