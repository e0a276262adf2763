#pragma once
#include "engine/base/Ref.h"
#include "engine/base/Type.h"
#include "engine/scene/Component.h"

namespace game {
using namespace engine;

class DamageObject;
class IDamagable;

/// Keeps hurting something, as fire does, and blames whoever hurt it last. Stops when switched off.
class TickableDamageDealerComponent : public Component {
public:
    /// The first damage comes at once. Calling it again changes everything but the cooldown, in seconds.
    void SetFireDamageConfig(IDamagable* damagableObject, float damageCooldown, float damageValue);
    void Destroy();
    static DamageObject* CreateDamageObject(const IDamagable* damagableObject, float damageValue);

protected:
    void OnDisabled() override { _isCancelled = true; }

private:
    Routine Tick();

    Ref<IDamagable> _damagableObject;
    float _damageCooldown = 0;  // s
    float _damageValue = 0;
    bool _isCancelled = false;  // permanent: once switched off, it never hurts anybody again

    DESCRIBED(TickableDamageDealerComponent)
};

}  // namespace game
