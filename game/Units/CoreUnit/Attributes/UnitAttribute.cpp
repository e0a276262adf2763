/*
 * Answers whether an attribute is in a given list or on a unit's state.
 */
#include "game/Units/CoreUnit/Attributes/UnitAttribute.h"

#include <algorithm>

#include "game/Units/CoreUnit/Attributes/IUnitAttributesState.h"
#include "game/Units/CoreUnit/IUnit.h"
#include "game/Units/CoreUnit/State/IUnitState.h"

namespace game {

bool UnitAttributesUtility::PassedCondition(std::span<const UnitAttribute> attributes, const UnitAttribute& attribute,
                                            AttributeConditionOperator conditionOperator) {
    bool found = std::find(attributes.begin(), attributes.end(), attribute) != attributes.end();
    // Passes when presence agrees with the operator: found passes with Included, absent passes
    // with any other value. An unset attribute is never found, since it equals nothing.
    return found == (conditionOperator == AttributeConditionOperator::Included);
}

bool UnitAttributesUtility::HasAttribute(const IUnit* unit, const UnitAttribute& attribute) {
    return unit->State()->Attributes()->Has(attribute);
}

}  // namespace game
