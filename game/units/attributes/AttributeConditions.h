/*
 * Defines authored conditions on attributes: tests for a single attribute, and "and" or "or" nodes
 * that hold further conditions and can nest. Conditions on units and on hits are separate families
 * and can't be mixed in one tree. Those on units also report which attributes they check, so that
 * a unit's state knows when to recalculate.
 */
#pragma once
#include <memory>
#include <vector>

#include "engine/base/Type.h"
#include "game/units/attributes/AttributeConditionOperator.h"
#include "game/units/attributes/Conditions.h"

namespace game {
using namespace engine;

struct AttributesCondition : IAttributeCondition {
    // A span of one over this object's own field, so it must not outlive the condition.
    std::span<const UnitAttribute> Attributes() const override { return {&Attribute, 1}; }
    // With Included and Stunned, a list of Stunned and Moving passes; with Excluded it fails.
    bool IsPassed(std::span<const UnitAttribute> unitAttributes) const override {
        return UnitAttributesUtility::PassedCondition(unitAttributes, Attribute, Operator);
    }

    UnitAttribute Attribute{""};
    AttributeConditionOperator Operator = AttributeConditionOperator::Included;

    DESCRIBED(AttributesCondition)
};

/// The parts' attributes are collected on first use; parts added later don't count.
class CombinedAttributesCondition : public IAttributeCondition {
public:
    std::span<const UnitAttribute> Attributes() const override;

protected:
    using List = std::vector<std::shared_ptr<IAttributeCondition>>;
    // The first call fixes which parts count when the condition is evaluated.
    const List& Parts() const;

private:
    // Has to return the derived type's own list, which Parts and Attributes each read on their
    // first call.
    virtual const List& Authored() const = 0;
    mutable List _parts;
    mutable std::vector<UnitAttribute> _cachedAttributes;
    // An empty list is a valid result, so emptiness can't show whether a cache was filled. The two
    // flags are separate because filling one cache leaves the other untouched.
    mutable bool _hasParts = false, _hasAttributes = false;
};

struct AttributesAndCondition : CombinedAttributesCondition {  // passes if empty
    bool IsPassed(std::span<const UnitAttribute> unitAttributes) const override;

    std::vector<std::shared_ptr<IAttributeCondition>> AndConditions;

private:
    const List& Authored() const override { return AndConditions; }
    DESCRIBED(AttributesAndCondition)
};

struct AttributesOrCondition : CombinedAttributesCondition {  // fails if empty
    bool IsPassed(std::span<const UnitAttribute> unitAttributes) const override;

    std::vector<std::shared_ptr<IAttributeCondition>> OrConditions;

private:
    const List& Authored() const override { return OrConditions; }
    DESCRIBED(AttributesOrCondition)
};

struct DamageAttributeCondition : IDamageAttributeCondition {
    bool IsPassed(std::span<const DamageAttribute> attributes) const override {
        return DamageAttributesUtility::PassedCondition(attributes, Attribute, Operator);
    }

    DamageAttribute Attribute{""};
    AttributeConditionOperator Operator = AttributeConditionOperator::Included;

    DESCRIBED(DamageAttributeCondition)
};

// With no parts it passes. The authored list is read at each call, so unlike in the unit version,
// parts added later do count.
struct DamageAttributesAndCondition : IDamageAttributeCondition {
    bool IsPassed(std::span<const DamageAttribute> attributes) const override;

    std::vector<std::shared_ptr<IDamageAttributeCondition>> AndConditions;

    DESCRIBED(DamageAttributesAndCondition)
};

// One passing part is enough, so with no parts it fails.
struct DamageAttributesOrCondition : IDamageAttributeCondition {
    bool IsPassed(std::span<const DamageAttribute> attributes) const override;

    std::vector<std::shared_ptr<IDamageAttributeCondition>> OrConditions;

    DESCRIBED(DamageAttributesOrCondition)
};

/// The names on offer when authoring attributes.
struct UnitAttributesList {
    std::vector<std::string> attributes;

    DESCRIBED(UnitAttributesList)
};
struct DamageAttributesList {
    std::vector<std::string> attributes;

    DESCRIBED(DamageAttributesList)
};

}  // namespace game
