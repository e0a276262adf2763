/*
 * Tests for one attribute, either in a given list or in a unit's current state.
 */
#include "game/units/attributes/UnitAttribute.h"

#include <algorithm>

#include "game/units/IUnit.h"
#include "game/units/attributes/IUnitAttributesState.h"
#include "game/units/state/IUnitState.h"

namespace game {

bool UnitAttributesUtility::PassedCondition(std::span<const UnitAttribute> attributes, const UnitAttribute& attribute,
                                            AttributeConditionOperator conditionOperator) {
    // A missing attribute equals nothing, so it fails for Included and passes for Excluded.
    bool found = std::find(attributes.begin(), attributes.end(), attribute) != attributes.end();
    return found == (conditionOperator == AttributeConditionOperator::Included);
}

// Needs a unit that isn't null and already has its state.
bool UnitAttributesUtility::HasAttribute(const IUnit* unit, const UnitAttribute& attribute) {
    return unit->State()->Attributes()->Has(attribute);
}

}  // namespace game
