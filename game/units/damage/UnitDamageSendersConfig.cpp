#include "game/units/damage/UnitDamageSendersConfig.h"

#include "game/units/attributes/Conditions.h"

namespace game {

DESCRIBE(UnitToDamageAttributeConfig, Condition, DamageAttribute)
DESCRIBE(ModificationConfig, Condition, DamageAttribute, Modificators)
DESCRIBE(UnitDamageSendersConfig, playerHandlers, enemyHandlers, AttributeConfigs, ModificationConfigs)

}  // namespace game
