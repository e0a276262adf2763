#include "game/units/shooting/controllers/AbstractWeaponController.h"

#include "engine/loop/Waits.h"
#include "engine/scene/SceneObject.h"
#include "game/common/AssertUtils.h"
#include "game/common/routines/CoroutineRunnerRoot.h"
#include "game/common/settings/DevelopmentSettings.h"
#include "game/common/settings/DevelopmentSettingsPresets.h"
#include "game/common/statistics/Analytics.h"
#include "game/units/IUnit.h"
#include "game/units/UnitUtils.h"
#include "game/units/acrobatics/IAcrobatics.h"
#include "game/units/animator/IUnitAnimator.h"
#include "game/units/attributes/IUnitAttributesState.h"
#include "game/units/ragdoll/IRagdoll.h"
#include "game/units/shooting/IAmmoController.h"
#include "game/units/shooting/IWeaponPool.h"
#include "game/units/shooting/weapon/TestWeapon.h"
#include "game/units/state/IUnitState.h"

namespace game {

DESCRIBE_DERIVED(AbstractWeaponController, AbstractIKWeaponController)

void AbstractWeaponController::Initialize(game::SignalBus* signalBus, IWeaponPool* weaponPool) {
    SignalBus = signalBus;
    _weaponPool = weaponPool;
    _reloadRoutine = CoroutineRunnerRoot::Instance().GetContainer();
    _equipRoutine = CoroutineRunnerRoot::Instance().GetContainer();
}

// ---- state

bool AbstractWeaponController::IsReload() const { return _reloadRoutine != nullptr && _reloadRoutine->IsPlaying(); }
bool AbstractWeaponController::IsEquipping() const { return _equipRoutine != nullptr && _equipRoutine->IsPlaying(); }
bool AbstractWeaponController::IsLeftHandedWeapon() const {
    return _cachedTestWeapon != nullptr && _cachedTestWeapon->isLeftWeapon;
}
std::string AbstractWeaponController::CurrentWeaponId() const {
    return _cachedTestWeapon == nullptr ? std::string() : _cachedTestWeapon->id;
}
bool AbstractWeaponController::IsRagdolled() const {
    const IUnitAnimator* animator = Unit()->Animator();
    return animator != nullptr && animator->Ragdoll() != nullptr && animator->Ragdoll()->IsRagdolled();
}
bool AbstractWeaponController::CanReload() const {
    const IAcrobatics* acrobatics = Unit()->Acrobatics();
    return (acrobatics == nullptr || !acrobatics->IsPerformAction()) && Unit()->State()->HealthNormalized() > 0 &&
           !IsRagdolled();
}
bool AbstractWeaponController::IsAvailableHeadTrack() const {
    return Unit()->State()->HealthNormalized() > 0 && !HasActiveWeapon && !IsRagdolled();
}
void AbstractWeaponController::SetLockAiming(bool isLocked) {
    _lockAiming = _cachedTestWeapon != nullptr && isLocked;
    if (_cachedTestWeapon != nullptr) SetAim(isLocked, CameraType::Aim);
}

// ---- drawing and returning

void AbstractWeaponController::Equip(const WeaponId& weaponId, EquipWeaponReason reason, bool forceEquip) {
    if (!forceEquip) {
        const IAcrobatics* acrobatics = Unit()->Acrobatics();
        if (IsRagdolled() || (acrobatics != nullptr && acrobatics->IsPerformAction())) return;
    }
    const std::string current = CurrentWeaponId(), wanted(weaponId.Text());
    if (current == wanted) return;
    const WeaponId next = weaponId;  // a copy, as it may belong to the inventory, which changes
    if (Unit()->IsPlayer()) Analytics::WeaponChanged(current, wanted, reason);
    _onSwitchWeapon(current, wanted, reason);
    ReturnWeapon();
    CreateWeapon(next);
}

void AbstractWeaponController::CreateWeapon(const WeaponId& weaponId) {
    TestWeapon* weapon = _weaponPool->TryRetrieve(weaponId);
    if (weapon == nullptr) return;
    Reset();
    PrepareWeapon(*weapon);
    if (weapon->playEquipAnimation && DevelopmentSettings::HipShooting().isKorvexHipShooting) {
        _equipRoutine->Start(PlayEquip());
    }
    UpdateStrafeState();
    Unit()->State()->Attributes()->TryApply(UnitAttributesUtility::HasGun);
    UpdateSupportArmOffset(IsLeftHandedWeapon());
    HasActiveWeapon = true;
    _onEquipWeapon(weapon);
    weapon->SetModelProjectileVisibility(_ammoController->HasAmmoInClip());  // by now it counts this weapon's clip
    _onWeaponUpdate();
}

void AbstractWeaponController::PrepareWeapon(TestWeapon& weapon) {
    WeaponAnimatorUtility::PutWeaponToSlot(Unit(), &weapon);
    weapon.Object().SetActive(true);
    SetupWeapon(weapon);
    _cachedTestWeapon = &weapon;
    SetWeaponTypeAnimator(weapon.weaponTypeAnimation);
    SetHasWeaponAnimator(true);
    const game::WeaponIKAdjustList* list = WeaponIKAdjustList();
    _currentWeaponIKSettings = list == nullptr ? nullptr : list->GetWeaponIK(weapon.category);
    SetCurrentIKAdjustState(WeaponIKAdjustState::Standing);
    WeaponAnimatorUtility::SetAnimationStyle(Unit(), weapon);
}

void AbstractWeaponController::ReturnWeapon() {
    if (_cachedTestWeapon == nullptr) return;
    Save();
    TestWeapon* weapon = _cachedTestWeapon;
    _onUnequipWeapon(weapon);
    _weaponPool->Return(weapon);
    weapon->OnReturn();
    _cachedTestWeapon = nullptr;
    HasActiveWeapon = false;
    SetHasWeaponAnimator(false);
    SetAim(false, CameraType::Aim);
    UpdateStrafeState();
    UnitUtils::RestoreAnimationStyle(Unit());
    _onWeaponUpdate();
    Unit()->State()->Attributes()->TryRemove(UnitAttributesUtility::HasGun);
    _reloadRoutine->Stop();
    _equipRoutine->Stop();
}

void AbstractWeaponController::HideWeapon() {
    IsWeaponHidden = true;
    if (_cachedTestWeapon != nullptr) _cachedTestWeapon->Object().SetActive(false);
}
void AbstractWeaponController::ShowWeapon() {
    IsWeaponHidden = false;
    if (_cachedTestWeapon != nullptr) _cachedTestWeapon->Object().SetActive(true);
}

// ---- actions that take time

Routine AbstractWeaponController::PlayEquip() {
    co_await Seconds{Unit()->Animator()->SetTrigger(_cachedTestWeapon->equipAnimation)};
}

void AbstractWeaponController::StartReload() {
    if (_ammoController->CanReload() && !IsReload() && CanReload()) _reloadRoutine->Start(Reload());
}
Routine AbstractWeaponController::Reload() {
    const float duration = Unit()->Animator()->SetTrigger(_cachedTestWeapon->reloadAnimation);
    _onStartReload(duration);
    co_await Seconds{duration};
    _onCompleteReload();
    if (_cachedTestWeapon != nullptr) _cachedTestWeapon->SetModelProjectileVisibility(true);
}

// ---- utilities

void WeaponAnimatorUtility::PutWeaponToSlot(IUnit* unit, TestWeapon* weapon) {
    AssertUtils::NotNull(weapon, "weapon");
    AssertUtils::NotNull(unit, "unit");
    AssertUtils::NotNull(unit->Animator(), "Animator");
    const IUnitEquipment* equipment = unit->Animator()->Equipment();
    Transform* slot = equipment == nullptr ? nullptr : equipment->GetWeaponSlot(weapon->category);
    AssertUtils::NotNull(slot, "weaponSlot");
    Transform& transform = weapon->GetTransform();
    transform.SetParent(slot, false);
    transform.SetLocalPose(weapon->weaponOffset, FromEuler(weapon->weaponRotation));
}
void WeaponAnimatorUtility::SetAnimationStyle(IUnit* unit, const TestWeapon& weapon) {
    unit->Animator()->SetStyles(weapon.GetRelaxAnimationStyle(*unit));
    unit->Animator()->SetStyles(weapon.GetBattleAnimationStyle(*unit));
}

ReEquipWeaponHandler::ReEquipWeaponHandler(IWeaponController* weaponController, EquipWeaponReason reason)
    : _weaponController(weaponController), _reason(reason) {
    if (_weaponController == nullptr) return;
    if (const TestWeapon* weapon = _weaponController->CurrentActiveWeapon()) _weaponId = weapon->id;
    _weaponController->UnequipCurrentWeapon();
}
ReEquipWeaponHandler::~ReEquipWeaponHandler() {
    const bool hasHands = !_weaponId.empty() && _weaponController->Unit()->HasAnimator();
    if (hasHands) _weaponController->Equip(WeaponId(_weaponId), _reason);
}

}  // namespace game
