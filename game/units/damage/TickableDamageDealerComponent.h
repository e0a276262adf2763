#pragma once
#include "engine/base/Ref.h"
#include "engine/base/Type.h"
#include "engine/scene/Component.h"

namespace game {
using namespace engine;

class DamageObject;
class IDamagable;

/// Hurts something again and again, as fire does, in the name of who hurt it last. Ends when it is switched off.
class TickableDamageDealerComponent : public Component {
public:
    /// The first time at once. A later call changes all but the cooldown, in seconds.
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
    bool _isCancelled = false;  // for good: whoever was switched off once hurts nobody again

    DESCRIBED(TickableDamageDealerComponent)
};

}  // namespace game
