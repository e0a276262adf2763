/*
 * Declares the step that lets a hit continue down the chain or stops it, and the builder that
 * makes it. The chain enters through CanStartNextHandler and other callers through
 * CanHandleDamage, and both reach the same check.
 */
#pragma once
#include "engine/base/Type.h"
#include "game/units/damage/UnitDamageHandlersConfig.h"
#include "game/units/damage/handlers/AbstractDamageHandler.h"

namespace game {

class ICombatMessagesReceiver;

/// Whether a hit can affect the unit at all. Attackers check this too.
class CanTakeDamageHandler final : public ConditionalDamageHandler {
public:
    explicit CanTakeDamageHandler(ICombatMessagesReceiver* combatMessagesReceiver)
        : _combatMessagesReceiver(combatMessagesReceiver) {}
    std::string Name() const override { return "Can take damage"; }
    // Not a pure query: it can notify the unit's state or report a miss, and does so again on each
    // call.
    bool CanHandleDamage(IUnit* unit, const DamageObject& receivedDamage) override;

private:
    bool CanStartNextHandler(IUnit* unit, DamageObject& receivedDamage, DamageHandlerArguments&) override {
        return CanHandleDamage(unit, receivedDamage);
    }
    static bool CanBeHurt(IUnit* unit, const DamageObject& damage);
    static bool CanBeHurtBy(const IUnit* inflictor, const IUnit* unit, const DamageObject& damage);

    // Not owned; it must outlive this handler.
    ICombatMessagesReceiver* _combatMessagesReceiver;
};

struct CanTakeDamageHandlerBuilder : AbstractDamageHandlerBuilder {
    std::shared_ptr<IDamageHandler> Build(IObjectResolver& resolver) const override;
    DESCRIBED(CanTakeDamageHandlerBuilder)
};

}  // namespace game
