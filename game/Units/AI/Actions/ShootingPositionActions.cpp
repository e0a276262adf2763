/*
 * Gives the planner two ways to a shooting position. One shoots from where the agent stands; the
 * other first picks a point on the line between agent and enemy. For the second, GetSettings works
 * out the target position, and the preconditions, effects and cost then read it from the settings
 * passed back in.
 */
#include "game/Units/AI/Actions/ShootingPositionActions.h"

#include <glm/geometric.hpp>

#include "engine/base/Owned.h"
#include "game/Units/AI/WorldStateUtility.h"

namespace game {

DESCRIBE_DERIVED(PrepareToShootInPlaceActionConfig, BaseActionConfig)
DESCRIBE_DERIVED(TakeShootingPositionActionConfig, BaseActionConfig, shootRange)

namespace {

using Keys = WorldStateUtility;

}  // namespace

// All three are needed at once: a ranged weapon, ammo in the clip and an enemy in the line of
// sight.
PooledState PrepareToShootInPlaceActionConfig::Preconditions() const {
    return WorldState::Instantiate(
        {{Keys::HasRangeWeapon, true}, {Keys::HasAmmoInClip, true}, {Keys::IsEnemyOnLOS, true}});
}
PooledState PrepareToShootInPlaceActionConfig::Effects() const {
    // No move is needed, so the agent's present place counts as the shooting position.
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
    // Without both positions no point can be worked out, so no settings are offered.
    if (enemy == nullptr || own == nullptr) return EmptySettingsSet();
    const Vector3 way = enemy->V3Value - own->V3Value;
    const float distance = glm::length(way);
    // Guards against dividing by zero. When both stand on the same spot the direction is zero, and
    // both points below fall on the enemy's position.
    const Vector3 direction = distance > 0.00001f ? way / distance : Vector3{0};
    // Both points are measured back from the enemy. With a shootRange of 5 to 15, the agent at 0
    // and the enemy at 20, near is 15 and far is 5.
    const Vector3 near = enemy->V3Value - direction * Config().shootRange.x;
    const Vector3 far = enemy->V3Value - direction * Config().shootRange.y;
    // Takes the point with the shorter way from the agent: in that example far, 5 away against 15.
    // From 14 it would be near, 1 away against 9. A tie goes to far.
    const bool isNearCloser = glm::distance(own->V3Value, near) < glm::distance(own->V3Value, far);
    _settings->Set(Keys::TargetPosition, isNearCloser ? near : far);
    return SettingsSet();
}
const WorldState& TakeShootingPositionAction::GetPreconditions(const ActionStackData& stackData) {
    if (const WorldValue* target = stackData.settings->Find(Keys::TargetPosition)) {
        // Asks to be at the target first, so another action has to bring the agent there.
        _preconditions->Set(Keys::IsAtPosition, *target);
    }
    return *_preconditions;
}
const WorldState& TakeShootingPositionAction::GetEffects(const ActionStackData& stackData) {
    _effects->Set(Keys::IsAtShootPosition, true);
    if (const WorldValue* target = stackData.settings->Find(Keys::TargetPosition)) {
        // The planner goes on from the target, as if the agent already stood there.
        _effects->Set(Keys::CurrentPosition, *target);
    }
    return *_effects;
}
float TakeShootingPositionAction::GetCost(const ActionStackData& stackData) {
    const WorldValue* target = stackData.settings->Find(Keys::TargetPosition);
    const WorldValue* enemy = stackData.currentState->Find(Keys::EnemyPosition);
    // Adds the distance from the target to the enemy, not the way the agent walks. A base cost of
    // 1 and a target 5 from the enemy give 6; if either position is missing, only the base cost
    // counts.
    return _baseCost + (target == nullptr || enemy == nullptr ? 0 : glm::distance(target->V3Value, enemy->V3Value));
}

}  // namespace game
