/*
 * Adds up damage as shares of full health, with the player's total apart from the totals per NPC
 * role. RegisterDamage also keeps a pooled copy of the latest hit, which the next hit or Reset
 * recycles.
 */
#include "game/units/DamagableMemory.h"

#include <numeric>

#include "game/units/IUnit.h"
#include "game/units/damage/DamageObject.h"
#include "game/units/npc/NpcController.h"

namespace game {

namespace {

// Damage without an attacker counts as Custom. The player has no NpcController, so callers must
// rule him out first.
std::size_t RoleOf(const IUnit* unit) {
    return static_cast<std::size_t>(unit == nullptr ? NpcRole::Custom : unit->NpcController()->Role());
}

}  // namespace

void DamagableMemory::Reset() {
    _damagePercentage.fill(0);
    _playerDamagePercentage = 0;
    if (_lastReceivedDamage != nullptr) _lastReceivedDamage->Recycle();
    _lastReceivedDamage = nullptr;
}

void DamagableMemory::RegisterDamage(const DamageObject& damage) {
    if (_lastReceivedDamage != nullptr) _lastReceivedDamage->Recycle();
    // A copy of its own stays valid whatever the caller does with the damage afterwards.
    _lastReceivedDamage = DamageObject::Instantiate(&damage);
    // 25 damage at 100 full health adds 0.25.
    float share = damage.data.damage / _maxHealth;
    const IUnit* inflictor = damage.TemporaryData().Inflictor.Get();
    if (inflictor != nullptr && inflictor->IsPlayer()) {
        _playerDamagePercentage += share;
    } else {
        _damagePercentage.at(RoleOf(inflictor)) += share;
    }
}

bool DamagableMemory::IsPlayerAttacker() const {
    // Also covers something that nobody has hurt yet.
    if (_playerDamagePercentage == 0) return false;
    float others = std::accumulate(_damagePercentage.begin(), _damagePercentage.end(), 0.0f);
    return others == 0 || _playerDamagePercentage / others >= 0.5f;
}

bool DamagableMemory::IsAttackedBy(const IUnit* unit) const {
    return (unit->IsPlayer() ? _playerDamagePercentage : _damagePercentage.at(RoleOf(unit))) > 0;
}

}  // namespace game
