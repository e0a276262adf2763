#pragma once
#include <memory>
#include <vector>

#include "engine/base/Type.h"
#include "game/units/attributes/Conditions.h"
#include "game/units/npc/NpcRole.h"

namespace game {
using namespace engine;

struct ActiveSkillModel;

// Authored conditions on a unit. A list with a missing entry fails as a whole.

struct UnitAndCondition : IUnitCondition {
    bool IsPassed(IUnit* unit) const override;

    std::vector<std::shared_ptr<IUnitCondition>> AndConditions;

    DESCRIBED(UnitAndCondition)
};

struct UnitOrCondition : IUnitCondition {
    bool IsPassed(IUnit* unit) const override;

    std::vector<std::shared_ptr<IUnitCondition>> OrConditions;

    DESCRIBED(UnitOrCondition)
};

struct UnitAttributesCondition : IUnitCondition {
    bool IsPassed(IUnit* unit) const override;

    std::shared_ptr<IAttributeCondition> AttributesCondition;

    DESCRIBED(UnitAttributesCondition)
};

struct UnitFalseCondition : IUnitCondition {
    bool IsPassed(IUnit*) const override { return false; }

    DESCRIBED(UnitFalseCondition)
};

struct UnitHasActiveReactionsCondition : IUnitCondition {
    bool IsPassed(IUnit* unit) const override;

    DESCRIBED(UnitHasActiveReactionsCondition)
};

struct UnitHealthCondition : IUnitCondition {
    bool IsPassed(IUnit* unit) const override;

    float Health = 0;  // 0 to 1; it must have more

    DESCRIBED(UnitHealthCondition)
};

struct IsTeamCondition : IUnitCondition {
    bool IsPassed(IUnit* unit) const override;

    bool isPlayer = false;            // whether the player passes
    NpcRole role = NpcRole::Neutral;  // which NPCs pass

    DESCRIBED(IsTeamCondition)
};

struct UnitSkillAvailableCondition : IUnitCondition {
    enum class SkillAvailabilityState { Available, NotAvailable };
    bool IsPassed(IUnit* unit) const override;

    const ActiveSkillModel* skill = nullptr;
    SkillAvailabilityState state = SkillAvailabilityState::Available;

    DESCRIBED(UnitSkillAvailableCondition)
};
DESCRIBE_ENUM(UnitSkillAvailableCondition::SkillAvailabilityState, Available, NotAvailable)

/// A condition that several configurations can share.
struct UnitConditionPreset {
    std::shared_ptr<IUnitCondition> Condition;

    DESCRIBED(UnitConditionPreset)
};

// Authored conditions on a unit together with a hit.

struct CanPierceDamageCondition : ICanPierceDamageCondition {  // missing parts pass
    bool IsPassed(IUnit* unit, std::span<const DamageAttribute> damageAttributes) const override;

    std::shared_ptr<IUnitCondition> attributesCondition;
    std::shared_ptr<IDamageAttributeCondition> attackCondition;

    DESCRIBED(CanPierceDamageCondition)
};

struct CanPierceDamageAndCondition : ICanPierceDamageCondition {
    bool IsPassed(IUnit* unit, std::span<const DamageAttribute> damageAttributes) const override;

    std::vector<std::shared_ptr<ICanPierceDamageCondition>> AndConditions;

    DESCRIBED(CanPierceDamageAndCondition)
};

struct CanPierceDamageOrCondition : ICanPierceDamageCondition {
    bool IsPassed(IUnit* unit, std::span<const DamageAttribute> damageAttributes) const override;

    std::vector<std::shared_ptr<ICanPierceDamageCondition>> OrConditions;

    DESCRIBED(CanPierceDamageOrCondition)
};

}  // namespace game
