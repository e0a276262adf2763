/*
 * The steps an attack passes through on the sender's side, linked into a chain. Two of them alter
 * the damage according to the sender's state, one delivers it to the targets and one remembers who
 * they were. They share the arguments, so the altering steps have to come before the delivery to
 * have an effect on it.
 */
#include "game/units/damage/senders/DamageSenders.h"

#include <algorithm>
#include <utility>

#include "game/units/IDamagable.h"
#include "game/units/IUnit.h"
#include "game/units/attributes/Conditions.h"
#include "game/units/combat/ICombatMessagesReceiver.h"
#include "game/units/damage/DamageObject.h"
#include "game/units/damage/UnitDamageSendersConfig.h"
#include "game/units/stats/IUnitStats.h"

namespace game {

IDamageSender* AbstractDamageSender::SetNextSender(std::shared_ptr<IDamageSender> next) {
    // The old rest of the chain is reattached behind the new part. Inserting C, D after A in A, B
    // gives A, C, D, B, and B is returned.
    std::shared_ptr<IDamageSender> rest = std::exchange(_nextSender, std::move(next));
    if (_nextSender != nullptr && rest != nullptr) _nextSender->Last()->SetNextSender(std::move(rest));
    return Last();
}

void DamageAttributeModificatorSender::ExecuteReceiveDamageStep(IUnit* unit, DamageSenderArguments& args) {
    if (args.SentDamage == nullptr) return;
    for (const UnitToDamageAttributeConfig& entry : Config->AttributeConfigs) {
        // The second check prevents duplicates, also when two entries add the same attribute.
        if (!entry.Condition->IsPassed(unit) ||
            DamageAttributesUtility::HasAttribute(*args.SentDamage, entry.DamageAttribute)) {
            continue;
        }
        args.SentDamage->data.Attributes.push_back(entry.DamageAttribute);
    }
}

void DamageModificatorSender::ExecuteReceiveDamageStep(IUnit* unit, DamageSenderArguments& args) {
    if (args.SentDamage == nullptr) return;
    for (const ModificationConfig& entry : Config->ModificationConfigs) {
        if (!entry.Condition->IsPassed(unit) || !entry.DamageAttribute->IsPassed(args.SentDamage->data.Attributes)) {
            continue;
        }
        for (const auto& modificator : entry.Modificators) modificator->TryModify(unit, *args.SentDamage);
    }
}

void HitDamageSender::ExecuteReceiveDamageStep(IUnit* unit, DamageSenderArguments& args) {
    // No targets means a miss, which is reported even if there is no damage object.
    if (args.Handlers.empty()) {
        _combatMessagesReceiver->BuildMessage(unit, unit, CombatMessageType::Miss, 0);
        return;
    }
    if (args.SentDamage == nullptr) return;
    for (IUnit* target : args.Handlers) {
        if (target == nullptr) continue;
        dynamic_cast<IDamagable&>(*target).TakeHit(DamageObject::Instantiate(args.SentDamage));
    }
}

void StoreLastTargetDamageSender::ExecuteReceiveDamageStep(IUnit* unit, DamageSenderArguments& args) {
    // Also runs after a miss, so the last attack then has no targets.
    unit->Stats()->SetLastAttack({{args.Handlers.begin(), args.Handlers.end()}});
}

}  // namespace game
