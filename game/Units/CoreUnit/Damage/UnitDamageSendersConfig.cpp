/*
 * Describes the sender config with its player and enemy handlers, and the conditional entries that
 * add attributes or modificators.
 */
#include "game/Units/CoreUnit/Damage/UnitDamageSendersConfig.h"

#include "game/Units/CoreUnit/Attributes/Conditions.h"

namespace game {

DESCRIBE(UnitToDamageAttributeConfig, Condition, DamageAttribute)
DESCRIBE(ModificationConfig, Condition, DamageAttribute, Modificators)
DESCRIBE(UnitDamageSendersConfig, playerHandlers, enemyHandlers, AttributeConfigs, ModificationConfigs)

}  // namespace game
