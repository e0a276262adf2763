#include "game/units/minds/actions/ShootingPositionActions.h"

#include <glm/geometric.hpp>

#include "engine/base/Owned.h"
#include "game/planner/IAgent.h"
#include "game/units/minds/IUnitAreaRepository.h"
#include "game/units/minds/WorldStateUtility.h"

namespace game {

DESCRIBE_DERIVED(PrepareToShootInPlaceActionConfig, BaseActionConfig)
DESCRIBE_DERIVED(TakeShootingPositionActionConfig, BaseActionConfig, shootRange)
DESCRIBE_DERIVED(PrepareToUncoveredShootingActionConfig, BaseActionConfig)
DESCRIBE_DERIVED(TakeUncoveredShootPositionActionConfig, BaseActionConfig, minMoveMagnitude)

namespace {

using Keys = WorldStateUtility;

/// Measured from the chosen place, in metres.
float DistanceToEnemy(const ActionStackData& stackData) {
    const WorldValue* target = stackData.settings->Find(Keys::TargetPosition);
    const WorldValue* enemy = stackData.currentState->Find(Keys::EnemyPosition);
    return target == nullptr || enemy == nullptr ? 0 : glm::distance(target->V3Value, enemy->V3Value);
}

}  // namespace

PooledState PrepareToShootInPlaceActionConfig::Preconditions() const {
    return WorldState::Instantiate(
        {{Keys::HasRangeWeapon, true}, {Keys::HasAmmoInClip, true}, {Keys::IsEnemyOnLOS, true}});
}
PooledState PrepareToShootInPlaceActionConfig::Effects() const {
    return WorldState::Instantiate({{Keys::ReadyToShoot, true}, {Keys::IsAtShootPosition, true}});
}
std::shared_ptr<IAction> PrepareToShootInPlaceActionConfig::CreateAction(const AgentActionServices&) const {
    return MakeShared<PrepareToShootInPlaceAction>();
}

std::shared_ptr<IAction> TakeShootingPositionActionConfig::CreateAction(const AgentActionServices&) const {
    return MakeShared<TakeShootingPositionAction>();
}
std::span<const PooledState> TakeShootingPositionAction::GetSettings(const ActionStackData& stackData) {
    const WorldValue* enemy = stackData.currentState->Find(Keys::EnemyPosition);
    const WorldValue* own = stackData.currentState->Find(Keys::CurrentPosition);
    if (enemy == nullptr || own == nullptr) return EmptySettingsSet();
    const Vector3 way = enemy->V3Value - own->V3Value;
    const float distance = glm::length(way);
    const Vector3 direction = distance > 0.00001f ? way / distance : Vector3{0};
    const Vector3 near = enemy->V3Value - direction * Config().shootRange.x;
    const Vector3 far = enemy->V3Value - direction * Config().shootRange.y;
    const bool isNearCloser = glm::distance(own->V3Value, near) < glm::distance(own->V3Value, far);
    // The right distance is useless behind a wall, so if he can't see his enemy, he goes after him.
    const bool isHidden = stackData.currentState->Is(Keys::IsEnemyOnLOS, false);
    _settings->Set(Keys::TargetPosition, isHidden ? enemy->V3Value : isNearCloser ? near : far);
    return SettingsSet();
}
const WorldState& TakeShootingPositionAction::GetEffects(const ActionStackData& stackData) {
    _effects->Set(Keys::IsAtShootPosition, true);
    if (const WorldValue* target = stackData.settings->Find(Keys::TargetPosition)) {
        _effects->Set(Keys::CurrentPosition, *target);
    }
    return *_effects;
}
float TakeShootingPositionAction::GetCost(const ActionStackData& stackData) {
    const bool isHidden = stackData.currentState->Is(Keys::IsEnemyOnLOS, false);
    return _baseCost + (isHidden ? Config().shootRange.y : DistanceToEnemy(stackData));  // an open place is preferable
}

// ---- in the open

PooledState PrepareToUncoveredShootingActionConfig::Preconditions() const {
    return WorldState::Instantiate({{Keys::HasRangeWeapon, true}, {Keys::HasAmmoInClip, true}});
}
PooledState PrepareToUncoveredShootingActionConfig::Effects() const {
    return WorldState::Instantiate({{Keys::CanShoot, true}});
}
std::shared_ptr<IAction> PrepareToUncoveredShootingActionConfig::CreateAction(const AgentActionServices&) const {
    return MakeShared<PrepareToUncoveredShootingAction>();
}

PooledState TakeUncoveredShootPositionActionConfig::Effects() const {
    return WorldState::Instantiate(
        {{Keys::ReadyToShoot, true}, {Keys::IsAtShootPosition, true}, {Keys::IsEnemyOnLOS, true}});
}
std::shared_ptr<IAction> TakeUncoveredShootPositionActionConfig::CreateAction(
    const AgentActionServices& services) const {
    return MakeShared<TakeUncoveredShootPositionAction>(services.UnitAreas);
}

std::span<const PooledState> TakeUncoveredShootPositionAction::GetSettings(const ActionStackData& stackData) {
    const WorldState& state = *stackData.currentState;
    const WorldValue* own = state.Find(Keys::CurrentPosition);
    const WorldValue* position = state.Find(Keys::UncoveredPosition);
    if (!state.HasKey(Keys::EnemyPosition) || own == nullptr || position == nullptr ||
        !state.Is(Keys::HasUncoveredPosition, true)) {
        return EmptySettingsSet();
    }
    if (glm::distance(position->V3Value, own->V3Value) < Config().minMoveMagnitude) {
        _settings->Remove(Keys::TargetPosition);
    } else {
        _settings->Set(Keys::TargetPosition, *position);
    }
    return SettingsSet();
}
const WorldState& TakeUncoveredShootPositionAction::GetPreconditions(const ActionStackData& stackData) {
    _preconditions->Clear();
    if (const WorldValue* target = stackData.settings->Find(Keys::TargetPosition)) {
        _preconditions->Set(Keys::IsAtPosition, *target);
    }
    _preconditions->Set(Keys::CanShoot, true);
    return *_preconditions;
}
const WorldState& TakeUncoveredShootPositionAction::GetEffects(const ActionStackData& stackData) {
    _effects->Remove(Keys::CurrentPosition);
    if (const WorldValue* target = stackData.settings->Find(Keys::TargetPosition)) {
        _effects->Set(Keys::CurrentPosition, *target);
    }
    return *_effects;
}
float TakeUncoveredShootPositionAction::GetCost(const ActionStackData& stackData) {
    return _baseCost + DistanceToEnemy(stackData);
}

void TakeUncoveredShootPositionAction::EnterPlan(IAgent* agent, const WorldState& settings,
                                                 AgentRuntimeDataProvider* dataProvider) {
    BaseAction::EnterPlan(agent, settings, dataProvider);
    const WorldValue* target = settings.Find(Keys::TargetPosition);
    if (target == nullptr) return;
    _reserved = target->V3Value;
    _unitAreaRepository->ReservePosition(*_reserved, agent->Memory().HashCode());
}
void TakeUncoveredShootPositionAction::ExitPlan(IAgent* agent, const WorldState&, AgentRuntimeDataProvider*) {
    _unitAreaRepository->ReleasePosition(agent->Memory().HashCode());
    _reserved.reset();
}

/// The agent checks this on every tick until the step is done.
bool TakeUncoveredShootPositionAction::IsAvailable() const {
    constexpr float MaxUncoveredPointOffset = 5;  // m
    if (!_reserved) return true;
    const WorldState& known = Agent->Memory().GetWorldState();
    const WorldValue* position = known.Find(Keys::UncoveredPosition);
    return known.Is(Keys::HasUncoveredPosition, true) && position != nullptr &&
           glm::distance(position->V3Value, *_reserved) <= MaxUncoveredPointOffset;
}

}  // namespace game
