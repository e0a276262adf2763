#include "game/Units/CoreUnit/Settings/UnitSettings.h"

#include "game/Units/CoreUnit/Attributes/CalculatedUnitAttributeCondition.h"
#include "game/Units/CoreUnit/Attributes/Conditions.h"

namespace game {

DESCRIBE(UnitSettings, canTakeDamage, canDamagePierce, canRunSkills, skillFamilyAvailabilitySet, canMove,
         calculatedConditions, movementStateMachineConfig, maxFallSpeed, gravityAcceleration,
         attributesToSaveForCharacter, attributesToExcludeForSkin, energyConfig)

std::span<const ICalculatedUnitAttributeCondition* const> UnitSettings::CalculatedConditions() const {
    if (_cachedCalculatedConditions.size() != calculatedConditions.size()) {
        _cachedCalculatedConditions.assign(calculatedConditions.begin(), calculatedConditions.end());
    }
    return _cachedCalculatedConditions;
}

}  // namespace game
