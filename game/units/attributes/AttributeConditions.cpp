/*
 * Tests attribute lists against trees of conditions joined by "and" or "or". The combined unit
 * conditions copy their authored parts and gather the attributes those check, each once and on
 * demand, while the damage ones read their authored lists directly. Evaluation calls IsPassed down
 * the tree and stops as soon as the result is certain.
 */
#include "game/units/attributes/AttributeConditions.h"

#include <algorithm>

namespace game {

DESCRIBE(AttributesCondition, Attribute, Operator)
DESCRIBE(AttributesAndCondition, AndConditions)
DESCRIBE(AttributesOrCondition, OrConditions)
DESCRIBE(DamageAttributeCondition, Attribute, Operator)
DESCRIBE(DamageAttributesAndCondition, AndConditions)
DESCRIBE(DamageAttributesOrCondition, OrConditions)
DESCRIBE(UnitAttributesList, attributes)
DESCRIBE(DamageAttributesList, attributes)

namespace {

template <class Attribute> auto Passes(std::span<const Attribute> attributes) {
    return [attributes](const auto& condition) { return condition->IsPassed(attributes); };
}

}  // namespace

// Copies shared pointers rather than conditions, so a later change inside a part still shows,
// while a change to the authored list doesn't.
const CombinedAttributesCondition::List& CombinedAttributesCondition::Parts() const {
    if (!_hasParts) _parts = Authored();
    _hasParts = true;
    return _parts;
}

std::span<const UnitAttribute> CombinedAttributesCondition::Attributes() const {
    if (!_hasAttributes) {
        // A nested combination gathers its own parts first, and an attribute checked twice appears
        // twice.
        for (const auto& part : Authored()) {
            std::span<const UnitAttribute> read = part->Attributes();
            _cachedAttributes.insert(_cachedAttributes.end(), read.begin(), read.end());
        }
    }
    _hasAttributes = true;
    return _cachedAttributes;
}

bool AttributesAndCondition::IsPassed(std::span<const UnitAttribute> unitAttributes) const {
    return std::all_of(Parts().begin(), Parts().end(), Passes(unitAttributes));
}

bool AttributesOrCondition::IsPassed(std::span<const UnitAttribute> unitAttributes) const {
    return std::any_of(Parts().begin(), Parts().end(), Passes(unitAttributes));
}

bool DamageAttributesAndCondition::IsPassed(std::span<const DamageAttribute> attributes) const {
    return std::all_of(AndConditions.begin(), AndConditions.end(), Passes(attributes));
}

bool DamageAttributesOrCondition::IsPassed(std::span<const DamageAttribute> attributes) const {
    return std::any_of(OrConditions.begin(), OrConditions.end(), Passes(attributes));
}

}  // namespace game
