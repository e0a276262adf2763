/*
 * Defines what can be aimed at: units, plain objects and things that explode. Each gives a point
 * to aim at, says whether it is valid now, and turns weights for distance and angle into a
 * priority through the curves in its config. Objects and exploding things register with a provider
 * while they are enabled; units are reached through their own controller instead.
 */
#include "game/units/shooting/aim/AimTargets.h"

#include <glm/geometric.hpp>

#include <limits>

#include "engine/base/Errors.h"
#include "engine/scene/SceneObject.h"
#include "game/common/Binding.h"
#include "game/units/IUnit.h"
#include "game/units/attributes/IUnitAttributesState.h"
#include "game/units/body/IUnitBody.h"
#include "game/units/npc/INpcProvider.h"
#include "game/units/npc/NpcController.h"
#include "game/units/state/IUnitState.h"

namespace game {

DESCRIBE(GenericAimTargetConfig, DistancePriority, AnglePriority)
DESCRIBE_DERIVED(ExplodingAimTargetConfig, GenericAimTargetConfig, EnemyDetectionDistance)
DESCRIBE(UnitTypeWithFactor, NpcRole, Factor, DistancePriority, AnglePriority)
DESCRIBE_DERIVED(UnitAimTargetConfig, GenericAimTargetConfig, UnitTypeFactor)
DESCRIBE_DERIVED(UnitAimTarget, UnitComponent, _config)
DESCRIBE(GenericAimTarget, aimTargetConfig)
DESCRIBE(ExplodingAimTarget, _config, _aimPoint)

BINDING(DestroyableProvider) { builder.Bind<IDestroyableProvider, DestroyableProvider>(); }

namespace {

// The curves are multiplied, so a 0 from either one makes the whole priority 0.
float PriorityOf(const GenericAimTargetConfig& config, float distanceWeight, float angleWeight) {
    return config.DistancePriority.Evaluate(distanceWeight) * config.AnglePriority.Evaluate(angleWeight);
}

}  // namespace

// The first entry for a role counts; nullptr tells the caller to use the general curves.
const UnitTypeWithFactor* UnitAimTargetConfig::TryGetUnitTypeFactor(game::NpcRole role) const {
    for (const UnitTypeWithFactor& entry : UnitTypeFactor) {
        if (entry.NpcRole == role) return &entry;
    }
    return nullptr;
}

Vector3 UnitAimTarget::AimPoint() const { return Unit()->Body()->AimPoint(); }
bool UnitAimTarget::IsValid() const {
    const IUnit& unit = *Unit();
    const engine::Transform* body = unit.Body()->Transform();
    // The body comes first because it can be missing, and the checks on it must not run then.
    if (body == nullptr || !body->Object().IsActiveInHierarchy() || !unit.IsExist() || !unit.HasAnimator())
        return false;
    const IUnitAttributesState& attributes = *unit.State()->Attributes();
    return !unit.State()->IsDead() && !attributes.Has(UnitAttributesUtility::IgnoreAimTarget) &&
           !attributes.Has(UnitAttributesUtility::Dying);
}
float UnitAimTarget::GetAimPriority(float distanceWeight, float angleWeight) {
    const UnitTypeWithFactor* type = _config->TryGetUnitTypeFactor(Unit()->NpcController()->Role());
    if (type == nullptr) return PriorityOf(*_config, distanceWeight, angleWeight);
    // A listed role replaces the general curves instead of scaling them: a factor of 2 with curve
    // values of 0.5 and 0.8 gives 0.8.
    return type->Factor * type->DistancePriority.Evaluate(distanceWeight) * type->AnglePriority.Evaluate(angleWeight);
}

Vector3 GenericAimTarget::AimPoint() const { return GetTransform().Position() + Vector3{0, 1, 0}; }
bool GenericAimTarget::IsValid() const { return Object().IsActiveInHierarchy(); }
float GenericAimTarget::GetAimPriority(float distanceWeight, float angleWeight) {
    // Without a config the priority is the largest float, but such a target doesn't register
    // itself either.
    return aimTargetConfig == nullptr ? std::numeric_limits<float>::max()
                                      : PriorityOf(*aimTargetConfig, distanceWeight, angleWeight);
}
void GenericAimTarget::OnEnabled() {
    if (aimTargetConfig != nullptr && _destroyableProvider != nullptr) _destroyableProvider->AddAimTarget(this);
}
void GenericAimTarget::OnDisabled() {
    // Tests the same condition as OnEnabled, so don't clear the config while the target is
    // enabled, or it stays registered.
    if (aimTargetConfig != nullptr && _destroyableProvider != nullptr) _destroyableProvider->RemoveAimTarget(this);
}

// Must run before the target is enabled, since OnEnabled skips registration while there is no
// provider.
void ExplodingAimTarget::Construct(IDestroyableProvider* destroyableProvider, INpcProvider* npcProvider) {
    _destroyableProvider = destroyableProvider;
    _npcProvider = npcProvider;
}
Vector3 ExplodingAimTarget::AimPoint() const {
    return _aimPoint ? _aimPoint->Position() : GetTransform().Position() + Vector3{0, 0.5f, 0};
}
bool ExplodingAimTarget::IsValid() const { return Object().IsActiveInHierarchy(); }
int ExplodingAimTarget::GetCloseEnemyCount() const {
    int count = 0;
    for (const IUnit* enemy : _npcProvider->AliveEnemies()) {
        const IAimTarget* target = enemy->AimTarget();
        if (target == nullptr || !target->IsValid()) continue;
        // Measured between the aim points, not the objects' origins; an enemy exactly at the limit
        // doesn't count.
        if (glm::distance(target->AimPoint(), AimPoint()) < _config->EnemyDetectionDistance) ++count;
    }
    return count;
}
float ExplodingAimTarget::GetAimPriority(float distanceWeight, float angleWeight) {
    // The added 1 keeps the target's own priority when nobody is near: 0.4 stays 0.4 alone and
    // becomes 1.6 with three enemies around. The enemies are counted anew on each call, so the
    // cost grows with their number.
    return PriorityOf(*_config, distanceWeight, angleWeight) * static_cast<float>(GetCloseEnemyCount() + 1);
}
void ExplodingAimTarget::OnEnabled() {
    if (_destroyableProvider != nullptr) _destroyableProvider->AddAimTarget(this);
}
void ExplodingAimTarget::OnDisabled() {
    if (_destroyableProvider != nullptr) _destroyableProvider->RemoveAimTarget(this);
}

}  // namespace game
