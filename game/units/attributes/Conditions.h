/*
 * Declares the questions that authored conditions answer about a unit's attributes, a hit's
 * attributes or the unit itself. Evaluation is const and takes its input as arguments, so one
 * condition object can serve many units. The calculated kind also names the attribute that it
 * controls.
 */
#pragma once
#include <span>

#include "game/units/attributes/DamageAttribute.h"
#include "game/units/attributes/UnitAttribute.h"

namespace game {
using namespace engine;

class IUnit;

// Authored conditions on a unit's attributes and on those of a hit.

class IAttributeCondition {
public:
    virtual ~IAttributeCondition() = default;
    // When an attribute left out of this span switches, that alone doesn't cause a recalculation.
    virtual std::span<const UnitAttribute> Attributes() const = 0;  // all that it checks
    virtual bool IsPassed(std::span<const UnitAttribute> unitAttributes) const = 0;
};

class IDamageAttributeCondition {
public:
    virtual ~IDamageAttributeCondition() = default;
    virtual bool IsPassed(std::span<const DamageAttribute> attributes) const = 0;
};

/// Sets one attribute depending on the others.
class ICalculatedUnitAttributeCondition {
public:
    virtual ~ICalculatedUnitAttributeCondition() = default;
    virtual const UnitAttribute& Attribute() const = 0;
    // True switches the attribute on and false switches it off again, so this describes a lasting
    // state.
    virtual bool CanApplyAttribute(std::span<const UnitAttribute> unitAttributes) const = 0;
    virtual std::span<const UnitAttribute> AttributesInCondition() const = 0;
};

class IUnitCondition {
public:
    virtual ~IUnitCondition() = default;
    virtual bool IsPassed(IUnit* unit) const = 0;
};

class ICanPierceDamageCondition {
public:
    virtual ~ICanPierceDamageCondition() = default;
    virtual bool IsPassed(IUnit* unit, std::span<const DamageAttribute> damageAttributes) const = 0;
};

}  // namespace game
