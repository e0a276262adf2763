/*
 * Decides whether a hit may affect a unit. CanHandleDamage first rejects inactive units and a
 * protected player, then asks CanBeHurt about the victim's own condition and CanBeHurtBy about the
 * sides. A pass notifies the unit's state, while a refusal by these two is reported as a miss.
 */
#include "game/units/damage/handlers/CanTakeDamageHandler.h"

#include "engine/container/ObjectResolver.h"
#include "game/units/IUnit.h"
#include "game/units/attributes/Conditions.h"
#include "game/units/combat/ICombatMessagesReceiver.h"
#include "game/units/damage/DamageObject.h"
#include "game/units/minds/EnemyAISettings.h"
#include "game/units/npc/NpcController.h"
#include "game/units/settings/IUnitSettings.h"
#include "game/units/state/IUnitState.h"

namespace game {

DESCRIBE(CanTakeDamageHandlerBuilder)

std::shared_ptr<IDamageHandler> CanTakeDamageHandlerBuilder::Build(IObjectResolver& resolver) const {
    return std::make_shared<CanTakeDamageHandler>(resolver.Resolve<ICombatMessagesReceiver>());
}

bool CanTakeDamageHandler::CanBeHurt(IUnit* unit, const DamageObject& damage) {
    const IUnitCondition* canTakeDamage = unit->Settings()->CanTakeDamage();
    // No condition means the unit can be hurt; a failed one can still be overruled by the piercing
    // condition below.
    if (canTakeDamage == nullptr || canTakeDamage->IsPassed(unit)) return true;
    const ICanPierceDamageCondition* pierces = unit->Settings()->CanDamagePierce();
    return pierces != nullptr && pierces->IsPassed(unit, damage.data.Attributes);
}

bool CanTakeDamageHandler::CanBeHurtBy(const IUnit* inflictor, const IUnit* unit, const DamageObject& damage) {
    if (inflictor == nullptr) return true;
    // Once a player is involved, roles no longer matter and just hitting oneself is refused. Below
    // this line both units are NPCs, so their NpcController can be asked.
    if (inflictor->IsPlayer() || unit->IsPlayer()) return inflictor != unit;
    // Comes before the self check, so with this attribute an NPC can hurt even itself.
    if (DamageAttributesUtility::HasAttribute(damage, DamageAttributesUtility::IgnoreTeam)) return true;
    return inflictor != unit && inflictor->NpcController()->Role() != unit->NpcController()->Role();
}

bool CanTakeDamageHandler::CanHandleDamage(IUnit* unit, const DamageObject& receivedDamage) {
    // These refusals leave early and report no miss.
    if (!unit->IsActive() || (unit->IsPlayer() && !EnemyAISettings::PlayerCanTakeDamage)) return false;
    IUnit* inflictor = receivedDamage.TemporaryData().Inflictor.Get();
    if (CanBeHurt(unit, receivedDamage) && CanBeHurtBy(inflictor, unit, receivedDamage)) {
        unit->State()->ActionTriggered();
        return true;
    }
    // A miss needs somebody to credit, so hits by nobody fail silently.
    if (inflictor != nullptr) _combatMessagesReceiver->BuildMessage(inflictor, unit, CombatMessageType::Miss, 0);
    return false;
}

}  // namespace game
