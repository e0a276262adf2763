/*
 * Searches the attributes of a hit, given either as a plain list or as a whole damage object.
 */
#include "game/units/attributes/DamageAttribute.h"

#include <algorithm>

#include "game/units/damage/DamageObject.h"

namespace game {

bool DamageAttributesUtility::PassedCondition(std::span<const DamageAttribute> attributes,
                                              const DamageAttribute& attribute,
                                              AttributeConditionOperator conditionOperator) {
    bool found = std::find(attributes.begin(), attributes.end(), attribute) != attributes.end();
    // Excluded turns the result round: an attribute not found gives false == false, which passes.
    return found == (conditionOperator == AttributeConditionOperator::Included);
}

bool DamageAttributesUtility::HasAttribute(const DamageObject& damage, const DamageAttribute& attribute) {
    const std::vector<DamageAttribute>& all = damage.data.Attributes;
    return std::find(all.begin(), all.end(), attribute) != all.end();
}

// Refers to the hit's own list, so edits show in later HasAttribute calls.
std::vector<DamageAttribute>& DamageAttributesUtility::Attributes(DamageObject& damage) {
    return damage.data.Attributes;
}

}  // namespace game
