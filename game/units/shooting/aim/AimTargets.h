/*
 * Lets a shooter compare different kinds of targets by one measure. Units, exploding things and
 * other things are components that answer through IAimTarget where to aim, whether they can be
 * aimed at now and how attractive they are, with settings made of curves over distance and angle.
 * The two kinds that aren't units receive a shared registry through Construct. That registry holds
 * plain pointers and owns none of them, so a target must be taken out before it is destroyed.
 */
#pragma once
#include <vector>

#include "engine/base/AnimationCurve.h"
#include "engine/container/Implements.h"
#include "engine/scene/Component.h"
#include "game/units/UnitComponent.h"
#include "game/units/npc/NpcRole.h"
#include "game/units/shooting/aim/IAimTarget.h"

namespace game {

class INpcProvider;

/// How attractive a target is, by its distance and its angle; 0 to 1 within range.
struct GenericAimTargetConfig {
    AnimationCurve DistancePriority, AnglePriority;

    DESCRIBED(GenericAimTargetConfig)
};
struct ExplodingAimTargetConfig : GenericAimTargetConfig {
    float EnemyDetectionDistance = 0;  // m

    DESCRIBED(ExplodingAimTargetConfig)
};
struct UnitTypeWithFactor {
    game::NpcRole NpcRole = game::NpcRole::Neutral;
    float Factor = 1;
    // Kept per role, next to the general pair that UnitAimTargetConfig inherits.
    AnimationCurve DistancePriority, AnglePriority;

    DESCRIBED(UnitTypeWithFactor)
};
struct UnitAimTargetConfig : GenericAimTargetConfig {
    const UnitTypeWithFactor* TryGetUnitTypeFactor(game::NpcRole role) const;  // nullptr: no special factor

    // A change of the vector's size can move its entries, so pointers to them must not be kept
    // across one.
    std::vector<UnitTypeWithFactor> UnitTypeFactor;  // only one entry per role

    DESCRIBED(UnitAimTargetConfig)
};

class UnitAimTarget : public UnitComponent, public IAimTarget {
public:
    engine::Transform* Transform() const override { return &GetTransform(); }
    Vector3 AimPoint() const override;
    bool IsValid() const override;
    // WeaponTargetsScanner passes a distance weight that grows from 0 at the near end of its range
    // to 1 at the far end, and an angle weight that is 0 straight ahead. It drops results below
    // 0.00001, so returning 0 keeps a target from being chosen.
    float GetAimPriority(float distanceWeight, float angleWeight) override;
    IUnit* TargetUnit() const { return Unit(); }

private:
    const UnitAimTargetConfig* _config = nullptr;

    DESCRIBED(UnitAimTarget)
};

/// A target that isn't a unit.
class GenericAimTarget : public Component, public IAimTarget {
public:
    // Only stores the pointer: it stays null until this call, and the provider has to outlive its
    // use here.
    void Construct(IDestroyableProvider* destroyableProvider) { _destroyableProvider = destroyableProvider; }
    engine::Transform* Transform() const override { return &GetTransform(); }
    Vector3 AimPoint() const override;
    bool IsValid() const override;
    float GetAimPriority(float distanceWeight, float angleWeight) override;

protected:
    void OnEnabled() override;
    void OnDisabled() override;

private:
    const GenericAimTargetConfig* aimTargetConfig = nullptr;  // without it, it is never targeted
    IDestroyableProvider* _destroyableProvider = nullptr;

    DESCRIBED(GenericAimTarget)
};

/// A target that explodes, and is more attractive near enemies.
class ExplodingAimTarget : public Component, public IAimTarget {
public:
    void Construct(IDestroyableProvider* destroyableProvider, INpcProvider* npcProvider);
    engine::Transform* Transform() const override { return &GetTransform(); }
    Vector3 AimPoint() const override;
    bool IsValid() const override;
    float GetAimPriority(float distanceWeight, float angleWeight) override;

protected:
    void OnEnabled() override;
    void OnDisabled() override;

private:
    int GetCloseEnemyCount() const;

    const ExplodingAimTargetConfig* _config = nullptr;
    Ref<engine::Transform> _aimPoint;
    IDestroyableProvider* _destroyableProvider = nullptr;
    INpcProvider* _npcProvider = nullptr;

    DESCRIBED(ExplodingAimTarget)
};

class DestroyableProvider final : public Implements<IDestroyableProvider> {
public:
    // This is the live collection, not a copy, so a reader sees later additions and removals.
    IReadOnlyReactiveCollection<IAimTarget*>& ActiveAimTargets() override { return _activeAimTargets; }
    void AddAimTarget(IAimTarget* target) override { _activeAimTargets.Add(target); }
    void RemoveAimTarget(IAimTarget* target) override { _activeAimTargets.Remove(target); }

private:
    ReactiveCollection<IAimTarget*> _activeAimTargets;
};

}  // namespace game
