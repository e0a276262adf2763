/*
 * Gives access to the rules and limits that units have in common: conditions for damage, skills
 * and movement, fall physics, and attribute lists. The lists come as spans, which don't own their
 * elements, so the settings object must outlive them.
 */
#pragma once
#include <span>

#include "game/units/attributes/UnitAttribute.h"
#include "game/units/skills/SkillFamilyAvailabilitySettings.h"

namespace game {
using namespace engine;

class ICalculatedUnitAttributeCondition;
class ICanPierceDamageCondition;
class IUnitCondition;
struct MovementStateMachineFactoryConfiguration;
struct UnitEnergyConfig;

/// Settings shared by all units.
class IUnitSettings {
public:
    virtual ~IUnitSettings() = default;
    virtual const UnitEnergyConfig& EnergyConfig() const = 0;
    virtual const IUnitCondition* CanTakeDamage() const = 0;
    virtual const ICanPierceDamageCondition* CanDamagePierce() const = 0;  // nullptr: none
    virtual const IUnitCondition* CanRunSkill() const = 0;
    virtual const IUnitCondition* CanMove() const = 0;
    virtual std::span<const ICalculatedUnitAttributeCondition* const> CalculatedConditions() const = 0;
    virtual std::span<const SkillFamilyAvailabilitySettings> SkillFamilyAvailabilitySet() const = 0;
    // The one getter that isn't const: its caller gets a reference through which the shared
    // configuration can be changed.
    virtual MovementStateMachineFactoryConfiguration& MovementStateMachineConfig() = 0;
    virtual float MaxFallSpeed() const = 0;         // m/s
    virtual float GravityAcceleration() const = 0;  // m/s²
    virtual std::span<const UnitAttribute> AttributesToSaveForCharacter() const = 0;
    virtual std::span<const UnitAttribute> AttributesToExcludeForSkin() const = 0;
};

}  // namespace game
