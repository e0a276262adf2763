/*
 * Deals the same damage to one target again and again from a routine. SetFireDamageConfig stores
 * the target and the numbers and restarts that routine; Tick then builds a fresh damage object for
 * each round and hands it to the target.
 */
#include "game/units/damage/TickableDamageDealerComponent.h"

#include "engine/loop/Waits.h"
#include "engine/scene/Transform.h"
#include "game/units/IDamagable.h"
#include "game/units/IDamagableMemory.h"
#include "game/units/damage/DamageObject.h"

namespace game {

DESCRIBE(TickableDamageDealerComponent)

void TickableDamageDealerComponent::SetFireDamageConfig(IDamagable* damagableObject, float damageCooldown,
                                                        float damageValue) {
    _damagableObject = damagableObject;
    _damageValue = damageValue;
    // The first nonzero cooldown stays: after 0.5, a later call with 2 still waits 0.5 s.
    if (_damageCooldown == 0) _damageCooldown = damageCooldown;
    if (_isCancelled) return;
    // Without this, each new call would add another loop and the damage would double up.
    StopRoutines();
    StartRoutine(Tick());
}
void TickableDamageDealerComponent::Destroy() {
    StopRoutines();
    Component::Destroy();
}

Routine TickableDamageDealerComponent::Tick() {
    while (true) {
        // With no target the loop keeps waiting instead of ending.
        if (_damagableObject) {
            DamageObject* damage = CreateDamageObject(_damagableObject.Get(), _damageValue);
            damage->TemporaryData().ImpactData = ImpactData{{}, GetTransform().Position(), {}};
            _damagableObject->TakeHit(damage);
        }
        co_await Seconds{_damageCooldown};
    }
}

DamageObject* TickableDamageDealerComponent::CreateDamageObject(const IDamagable* damagableObject, float damageValue) {
    DamageObject* damage = DamageObject::Instantiate();
    damage->data.damage = damageValue;
    const IDamagableMemory* memory = damagableObject ? damagableObject->DamagableMemory() : nullptr;
    // With no memory or no earlier hit, the inflictor is left as Instantiate gave it.
    if (memory && memory->LastReceivedDamage()) {
        damage->TemporaryData().Inflictor = memory->LastReceivedDamage()->TemporaryData().Inflictor;
    }
    return damage;
}

}  // namespace game
