/*
 * Names the configuration's fields for the engine's type description and draws a random blueprint
 * from nightButterflySet, so repeating an entry makes it likelier.
 */
#include "game/city/companions/NightButterflyConfiguration.h"

#include "game/common/random/RandomUtility.h"
#include "game/units/interactions/IInteractionAction.h"
#include "game/units/interactions/IInteractionTrigger.h"

namespace game {

DESCRIBE(NightButterflyConfiguration, preferredAmount, maxAmount, nightButterflySet, unitTriggerConfig,
         unitInteractionActionSet)

const UnitBlueprintConfig& NightButterflyConfiguration::GetRandomUnit() const {
    return RandomUtility::GetRandom(nightButterflySet);
}

}  // namespace game
