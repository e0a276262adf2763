/*
 * Registers the sender settings for description and implements the modificator that scales a hit
 * by a unit's power.
 */
#include "game/units/damage/UnitDamageSendersConfig.h"

#include "game/units/IUnit.h"
#include "game/units/attributes/Conditions.h"
#include "game/units/damage/DamageObject.h"
#include "game/units/stats/IUnitStats.h"

namespace game {

DESCRIBE(PowerModificator)
DESCRIBE(UnitToDamageAttributeConfig, Condition, DamageAttribute)
DESCRIBE(ModificationConfig, Condition, DamageAttribute, Modificators)
DESCRIBE(UnitDamageSendersConfig, playerHandlers, enemyHandlers, AttributeConfigs, ModificationConfigs)

void PowerModificator::TryModify(IUnit* unit, DamageObject& damage) const {
    // Changes the hit in place, so 10 damage at power 1.5 becomes 15, and a second pass would
    // multiply again. The unit must not be null.
    damage.data.damage *= unit->Stats()->Power();
}

}  // namespace game
