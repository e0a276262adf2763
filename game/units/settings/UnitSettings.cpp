/*
 * Lists the configurable fields for the type description and converts the calculated conditions to
 * their interface.
 */
#include "game/units/settings/UnitSettings.h"

#include "game/units/attributes/CalculatedUnitAttributeCondition.h"
#include "game/units/attributes/Conditions.h"

namespace game {

DESCRIBE(UnitSettings, canTakeDamage, canDamagePierce, canRunSkills, skillFamilyAvailabilitySet, canMove,
         calculatedConditions, movementStateMachineConfig, maxFallSpeed, gravityAcceleration,
         attributesToSaveForCharacter, attributesToExcludeForSkin, energyConfig)

std::span<const ICalculatedUnitAttributeCondition* const> UnitSettings::CalculatedConditions() const {
    if (_cachedCalculatedConditions.size() != calculatedConditions.size()) {
        // A span of interface pointers can't look into a vector of pointers to the derived type,
        // so converted copies are kept. Refilling may move them, which ends spans returned
        // earlier.
        _cachedCalculatedConditions.assign(calculatedConditions.begin(), calculatedConditions.end());
    }
    return _cachedCalculatedConditions;
}

}  // namespace game
