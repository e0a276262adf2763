/*
 * Ties one attribute to a condition, so that a unit's state can switch it on and off by itself.
 * The state learns from it which attributes matter and asks whether the condition passes.
 */
#pragma once
#include <memory>
#include <span>

#include "engine/base/Type.h"
#include "game/units/attributes/Conditions.h"
#include "game/units/attributes/UnitAttribute.h"

namespace game {
using namespace engine;

class IAttributeCondition;

struct CalculatedUnitAttributeCondition : ICalculatedUnitAttributeCondition {
    const UnitAttribute& Attribute() const override { return attribute; }
    // Without a condition the answer is false, which keeps the attribute off at each
    // recalculation.
    bool CanApplyAttribute(std::span<const UnitAttribute> unitAttributes) const override {
        return Condition != nullptr && Condition->IsPassed(unitAttributes);
    }
    std::span<const UnitAttribute> AttributesInCondition() const override {
        return Condition == nullptr ? std::span<const UnitAttribute>() : Condition->Attributes();
    }

    UnitAttribute attribute;
    std::shared_ptr<IAttributeCondition> Condition;

    DESCRIBED(CalculatedUnitAttributeCondition)
};

}  // namespace game
