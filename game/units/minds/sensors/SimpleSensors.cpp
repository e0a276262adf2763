#include "game/units/minds/sensors/SimpleSensors.h"

#include <algorithm>

#include "engine/base/Random.h"
#include "engine/scene/Transform.h"
#include "game/units/IUnit.h"
#include "game/units/combat/ICombatManager.h"
#include "game/units/minds/actions/FightActions.h"
#include "game/units/npc/NpcController.h"
#include "game/units/npc/NpcLocalBlackboard.h"
#include "game/units/reactions/IUnitReactionManager.h"
#include "game/units/shooting/IAmmoController.h"
#include "game/units/shooting/IWeaponController.h"
#include "game/units/state/IUnitState.h"
#include "game/units/stats/HealthSystem.h"

namespace game {

DESCRIBE_DERIVED(CurrentPositionSensor, UnitComponent)
DESCRIBE_DERIVED(UnitStateSensor, UnitComponent)
DESCRIBE_DERIVED(WeaponInventorySensor, UnitComponent)
DESCRIBE_DERIVED(AmmoInventorySensor, UnitComponent)
DESCRIBE_DERIVED(LocalBlackboardSensor, UnitComponent)
DESCRIBE_DERIVED(TirednessSensor, UnitComponent, baseTirednessRange, tiredSpeed)
DESCRIBE_DERIVED(DamageSensor, UnitComponent)

void CurrentPositionSensor::OnInitialize() {
    Set(Keys::CurrentPosition, GetTransform().Position());
    Set(Keys::SpawnPosition, GetTransform().Position());
}
/// Called when the body comes out of the pool, or is switched off: this is now its home.
void CurrentPositionSensor::Reset() {
    BaseUnitLocalSensor::Reset();
    OnInitialize();
}
void CurrentPositionSensor::OnUpdateSensor(float) {
    constexpr float UpdatePositionTolerance = 0.4f;  // m
    TrySetVector3(Keys::CurrentPosition, GetTransform().Position(), _position,
                  UpdatePositionTolerance * UpdatePositionTolerance);
}

bool UnitStateSensor::HasReactions() const {
    ICombatManager* combat = Unit()->CombatManager();
    IUnitReactionManager* reactions = combat == nullptr ? nullptr : combat->ReactionManager();
    return reactions != nullptr && reactions->HasActive();
}
void UnitStateSensor::OnInitialize() {
    _hasReactions = HasReactions();
    _isAlive = Unit()->State()->Health().Value() > 0;
    _isInVehicle = Unit()->State()->InVehicle();
    Set(Keys::HasActiveReaction, _hasReactions);
    Set(Keys::IsAlive, _isAlive);
    Set(Keys::IsInVehicle, _isInVehicle);
}
void UnitStateSensor::Reset() {
    BaseUnitLocalSensor::Reset();
    OnInitialize();
}
void UnitStateSensor::OnUpdateSensor(float) {
    TrySetBool(Keys::HasActiveReaction, HasReactions(), _hasReactions);
    TrySetBool(Keys::IsAlive, Unit()->State()->Health().Value() > 0, _isAlive);
    TrySetBool(Keys::IsInVehicle, Unit()->State()->InVehicle(), _isInVehicle);
}

void WeaponInventorySensor::Reset() {
    BaseUnitLocalSensor::Reset();
    const IWeaponController* weapons = Unit()->WeaponController();
    _hasWeapon = weapons != nullptr && weapons->CurrentActiveWeapon() != nullptr;
    Set(Keys::HasRangeWeapon, _hasWeapon);
}
void WeaponInventorySensor::OnUpdateSensor(float) {
    const IWeaponController* weapons = Unit()->WeaponController();
    TrySetBool(Keys::HasRangeWeapon, weapons != nullptr && weapons->HasWeapon(), _hasWeapon);
}

namespace {

const IAmmoController* AmmoOf(const IUnit* unit) {
    const IWeaponController* weapons = unit->WeaponController();
    return weapons == nullptr ? nullptr : weapons->AmmoController();
}

}  // namespace

bool AmmoInventorySensor::HasAmmoInClip() const {
    const IAmmoController* ammo = AmmoOf(Unit());
    return ammo != nullptr && ammo->HasAmmoInClip();
}
void AmmoInventorySensor::OnInitialize() {
    const IAmmoController* ammo = AmmoOf(Unit());
    _ammoInClip = ammo == nullptr ? 0 : ammo->AmmoInClip();
    _hasAmmoInClip = HasAmmoInClip();
    _hasAmmoInInventory = ammo != nullptr && ammo->HasAmmoInInventory();
    Set(Keys::HasAmmoInClip, _hasAmmoInClip);
    Set(Keys::HasAmmo, _hasAmmoInInventory);
    Set(Keys::AmmoInClip, _ammoInClip);
}
void AmmoInventorySensor::OnUpdateSensor(float) {
    const IAmmoController* ammo = AmmoOf(Unit());
    TrySetInt(Keys::AmmoInClip, ammo == nullptr ? 0 : ammo->AmmoInClip(), _ammoInClip);
    TrySetBool(Keys::HasAmmo, ammo != nullptr && ammo->HasAmmoInInventory(), _hasAmmoInInventory);
    TrySetBool(Keys::HasAmmoInClip, HasAmmoInClip(), _hasAmmoInClip);
}
void AmmoInventorySensor::Reset() {
    OnInitialize();
    BaseUnitLocalSensor::Reset();
}

void LocalBlackboardSensor::Reset() {
    BaseUnitLocalSensor::Reset();
    _controlAreaInitialized = false;
    Set(Keys::ControlAreaInitialized, false);
}
void LocalBlackboardSensor::OnUpdateSensor(float) {
    TrySetBool(Keys::ControlAreaInitialized, Blackboard()->ControlArea.IsExist(), _controlAreaInitialized);
}

void TirednessSensor::Reset() {
    BaseUnitLocalSensor::Reset();
    Set(Keys::Tiredness, Random::In(baseTirednessRange));
}
void TirednessSensor::OnUpdateSensor(float deltaTime) {
    if (Known().Is(Keys::IsResting, true)) return;
    // Continues from the known value, which resting has lowered.
    const float tiredness = Known().Get(Keys::Tiredness).FValue;
    Set(Keys::Tiredness, std::clamp(tiredness + tiredSpeed * deltaTime, 0.0f, 1.0f));
}

void DamageSensor::OnInitialize() {
    if (_isSubscribed) return;
    _isSubscribed = true;
    Unit()->Health()->OnSubtractHealth().Add({this, &DamageSensor::OnHealthSubtracted});
}
bool DamageSensor::HasPossibilityAttack() const {
    const IWeaponController* weapons = Unit()->WeaponController();
    return (weapons != nullptr && weapons->HasWeapon()) ||
           Agent->GetSimilarAction(typeid(UnarmedAttackAction)) != nullptr;
}
void DamageSensor::OnHealthSubtracted(int amount) {
    if (Blackboard()->Role != NpcRole::Neutral) return;
    Unit()->NpcController()->TakingHit();
    if (amount > 0 && HasPossibilityAttack() && Blackboard()->Courage > CourageLevel::Unset) {
        Set(Keys::IsDisabledSelfSaving, true);
    }
}

}  // namespace game
