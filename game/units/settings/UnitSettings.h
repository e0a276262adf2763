/*
 * Stores the values behind IUnitSettings in public fields and returns them through the getters
 * without copying. DESCRIBE in the source file lists these fields by name, so a new one has to be
 * added there to be described. The calculated conditions are the exception: they go through a
 * private cache, because the interface asks for pointers of another type.
 */
#pragma once
#include <memory>
#include <span>
#include <vector>

#include "engine/base/Type.h"
#include "engine/container/Implements.h"
#include "game/units/attributes/UnitAttribute.h"
#include "game/units/movement/states/MovementStateSettings.h"
#include "game/units/settings/IUnitSettings.h"
#include "game/units/skills/SkillFamilyAvailabilitySettings.h"
#include "game/units/stats/UnitEnergyConfig.h"

namespace game {
using namespace engine;

// Just declared here, so the compiler can't see yet that it derives from the interface; the
// conversion therefore sits in the source file.
struct CalculatedUnitAttributeCondition;
class ICalculatedUnitAttributeCondition;
class ICanPierceDamageCondition;
class IUnitCondition;

struct UnitSettings : IUnitSettings {
    using Implemented = InterfaceList<IUnitSettings>;
    const UnitEnergyConfig& EnergyConfig() const override { return energyConfig; }
    // Null as long as the field is unset; the same goes for the three condition getters below.
    const IUnitCondition* CanTakeDamage() const override { return canTakeDamage.get(); }
    const ICanPierceDamageCondition* CanDamagePierce() const override { return canDamagePierce.get(); }
    const IUnitCondition* CanRunSkill() const override { return canRunSkills.get(); }
    const IUnitCondition* CanMove() const override { return canMove.get(); }
    std::span<const ICalculatedUnitAttributeCondition* const> CalculatedConditions() const override;
    std::span<const SkillFamilyAvailabilitySettings> SkillFamilyAvailabilitySet() const override {
        return skillFamilyAvailabilitySet;
    }
    MovementStateMachineFactoryConfiguration& MovementStateMachineConfig() override {
        return movementStateMachineConfig;
    }
    float MaxFallSpeed() const override { return maxFallSpeed; }
    float GravityAcceleration() const override { return gravityAcceleration; }
    std::span<const UnitAttribute> AttributesToSaveForCharacter() const override {
        return attributesToSaveForCharacter;
    }
    std::span<const UnitAttribute> AttributesToExcludeForSkin() const override { return attributesToExcludeForSkin; }

    std::shared_ptr<IUnitCondition> canTakeDamage;
    std::shared_ptr<ICanPierceDamageCondition> canDamagePierce;
    std::shared_ptr<IUnitCondition> canRunSkills;
    std::vector<SkillFamilyAvailabilitySettings> skillFamilyAvailabilitySet;
    std::shared_ptr<IUnitCondition> canMove;
    // Borrowed, unlike the shared conditions above: the objects must outlive these settings.
    std::vector<const CalculatedUnitAttributeCondition*> calculatedConditions;
    MovementStateMachineFactoryConfiguration movementStateMachineConfig;
    float maxFallSpeed = 0;         // m/s
    float gravityAcceleration = 0;  // m/s²
    std::vector<UnitAttribute> attributesToSaveForCharacter;
    std::vector<UnitAttribute> attributesToExcludeForSkin;
    UnitEnergyConfig energyConfig;

private:
    // Mutable because the const getter fills it on demand. It is derived from calculatedConditions
    // and therefore not among the described fields.
    mutable std::vector<const ICalculatedUnitAttributeCondition*> _cachedCalculatedConditions;

    DESCRIBED(UnitSettings)
};

}  // namespace game
