#pragma once
#include <memory>
#include <span>

#include "engine/base/Ref.h"
#include "engine/base/Type.h"
#include "engine/base/Vector.h"
#include "engine/scene/Component.h"
#include "game/units/IDamagable.h"
#include "game/units/animator/HitBoxType.h"
#include "game/units/animator/IUnitSkinPart.h"

namespace game {
using namespace engine;

struct HitBoxConfigSet;
class IAttackModificator;
class IRagdoll;

/// A part of the body that can be hit. It adds details that only this part knows, and passes the hit on to its unit.
class UnitHitbox : public Component, public IDamagable, public IUnitSkinPart {
public:
    IUnit* Unit() const { return _unit.Get(); }  // nullptr: nobody is wearing the skin
    bool IsPlayer() const { return _isPlayer; }
    HitBoxType Type() const { return type; }
    const HitBoxConfigSet* Configs() const { return configSet; }
    void SetUp(HitBoxType ofType, const HitBoxConfigSet* configs);
    void SetOwner(IUnit* unit) override;

    IDamagableMemory* DamagableMemory() const override;  // nullptr without a unit
    void TakeHit(DamageObject* damage) override;

protected:
    void OnStart() override;
    void OnContactStarted(const Contact& contact) override;  // a fast car causes damage

private:
    static constexpr float MinimalForceToActiveRagdoll = 10000;  // N s
    static constexpr float ReduceImpactForceForTakingDamage = 2500;
    static constexpr float ReduceImpactForceForCollision = 10;
    static constexpr float ReduceCarDamage = 7;       // km/h for each point of health
    static constexpr float TakingDamageDelay = 0.2f;  // s between two collisions that count

    void TakeImpact(DamageObject& damage);
    bool CanActivateRagdoll(Vector3 force) const;
    void ChooseDeathAnimation(DamageObject& damage) const;
    IRagdoll* Ragdoll() const;

    HitBoxType type = HitBoxType::Chest;
    const HitBoxConfigSet* configSet = nullptr;

    bool _isStarted = false;
    std::span<const std::shared_ptr<IAttackModificator>> _damageModificators;
    float _lastCollisionTime = 0;  // game time
    Ref<IUnit> _unit;
    bool _isPlayer = false;

    DESCRIBED(UnitHitbox)
};

/// For a skin whose limbs are made by its ragdoll: gives each limb its hitbox.
class UnitHitboxes : public Component {
protected:
    void OnCreated() override;

private:
    const HitBoxConfigSet* configSet = nullptr;

    DESCRIBED(UnitHitboxes)
};

}  // namespace game
