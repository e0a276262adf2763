#include "game/units/state/UnitState.h"

#include <algorithm>
#include <cmath>
#include <limits>

#include "engine/loop/Clock.h"
#include "engine/scene/Transform.h"
#include "game/units/IUnit.h"
#include "game/units/animator/AnimatorStateInfoSet.h"
#include "game/units/animator/AnimatorTag.h"
#include "game/units/animator/IUnitAnimator.h"
#include "game/units/movement/RopeObject.h"
#include "game/units/settings/IUnitSettings.h"
#include "game/vehicles/IVehicle.h"
#include "game/vehicles/seats/IVehicleSeatSystem.h"

namespace game {

UnitState::UnitState(IUnit* unit, IUnitSettings* settings)
    : _attributes(MakeOwned<UnitAttributesState>(unit, settings->CalculatedConditions())) {
    using Known = UnitAttributesUtility;
    Mirror(Known::SitToVehicleRequested, _sitToVehicleRequested);
    Mirror(Known::InVehicle, _isInVehicle);
    Mirror(Known::InAir, _isOnGround, true);
    Mirror(Known::CinematicPlaying, _isCinematicPlaying);
    Mirror(Known::HasAgro, _hasArgo);
    Mirror(Known::DisableSkills, _canUseSkills, true);
    Mirror(Known::IsAiming, _isAim);
    Mirror(Known::Dead, _isDead);
    Mirror(Known::Initialization, _isInitializing);
    Mirror(Known::Invisible, _isInvisible);
    Mirror(Known::TornadoChallenge, _isTornadoChallenge);
    Mirror(Known::IsShootingRangeStateEnabled, _isInShootingRange);
    Mirror(Known::ForceKeepRagdoll, _forceKeepRagdoll);
    _attributes->SubscribeToAnyChange(
        Known::SittingAttributes,
        {this, [this](bool, IUnit*) { _isSitting = _attributes->HasAny(Known::SittingAttributes); }}, _disposables);
    _attributes->SubscribeToAnyChange(
        Known::InBattleAttributes,
        {this, [this](bool, IUnit*) { _inBattle.SetValue(_attributes->HasAny(Known::InBattleAttributes)); }},
        _disposables);
}

void UnitState::Mirror(const UnitAttribute& attribute, bool& flag, bool isOpposite) {
    _disposables.Add(
        _attributes->Subscribe(attribute, {this, [&flag, isOpposite](bool on, IUnit*) { flag = on != isOpposite; }}));
}

Subscription UnitState::HoldInput() {
    ++_inputHolds;
    return Subscription([state = Ref<UnitState>(this)] {
        if (state) --state->_inputHolds;
    });
}

void UnitState::SetForceSeatVehicle(IVehicle* vehicle) { _forceSeatVehicle = vehicle; }
void UnitState::SetFightUnit(IUnit* unit) { _fightUnit = unit; }
void UnitState::SetCurrentVehicleSeat(IVehicleSeatPlace* seat) { _currentVehicleSeat = seat; }

float UnitState::HealthNormalized() const {
    int limit = _healthLimit.Value();
    return limit == 0 ? 0 : static_cast<float>(_health.Value()) / static_cast<float>(limit);
}

void UnitState::InitHealthLimit(int maxHp) {
    _health.SetValue(maxHp);
    _healthLimit.SetValue(maxHp);
}

void UnitState::ReceiveHealth(int health) {
    std::int64_t sum = std::int64_t{_health.Value()} + health;
    _health.SetValue(static_cast<int>(std::min<std::int64_t>(sum, _healthLimit.Value())));
}

void UnitState::SpendHealth(int health) {
    std::int64_t rest = std::max<std::int64_t>(std::int64_t{_health.Value()} - health, 0);
    _health.SetValue(static_cast<int>(std::min<std::int64_t>(rest, std::numeric_limits<int>::max())));
}

void UnitState::SetAbsorbHealth(float amount) {
    if (std::abs(_absorbHealth.Value() - std::max(amount, 0.0f)) >= 0.1f) _absorbHealth.SetValue(amount);
}

void UnitState::UpdateAnimatorState(IUnitAnimator* unitAnimator) {
    AnimatorStateInfoSet* playing = unitAnimator->AnimatorStateInfoSet();
    _ignoreIKFromAnimator = playing != nullptr && playing->HasTag(AnimatorTags::IgnoreIK);
    _isIgnoreSupportHandIK = playing != nullptr && playing->HasTag(AnimatorTags::IgnoreSupportHandIK);
}

void UnitState::ActionTriggered() { _lastActionTime = Clock::Time(); }

void UnitState::SetVehicle(IVehicle* vehicle) {
    IVehicle* old = _currentVehicle.Get();
    if (old == vehicle) return;
    if (old != nullptr) _onIsInVehicleChanged(old, false);
    _currentVehicle = vehicle;
    if (vehicle != nullptr) _onIsInVehicleChanged(vehicle, true);
}

void UnitState::SetRope(game::RopeObject* ropeObject) {
    _ropeObject = ropeObject;
    _isOnRope = ropeObject != nullptr;
}

}  // namespace game
