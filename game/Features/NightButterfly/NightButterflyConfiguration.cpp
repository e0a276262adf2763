#include "game/Features/NightButterfly/NightButterflyConfiguration.h"

#include "game/Features/InteractableObjects/IInteractionAction.h"
#include "game/Features/InteractableObjects/IInteractionTrigger.h"
#include "game/Velmora/Common/Metagame/Utils/RandomUtility.h"

namespace game {

DESCRIBE(NightButterflyConfiguration, preferredAmount, maxAmount, nightButterflySet, unitTriggerConfig,
         unitInteractionActionSet)

const UnitBlueprintConfig& NightButterflyConfiguration::GetRandomUnit() const {
    return RandomUtility::GetRandom(nightButterflySet);
}

}  // namespace game
