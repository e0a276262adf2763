#include "game/units/conditions/UnitConditions.h"

#include <algorithm>

#include "game/units/IUnit.h"
#include "game/units/attributes/IUnitAttributesState.h"
#include "game/units/combat/ICombatManager.h"
#include "game/units/npc/NpcController.h"
#include "game/units/reactions/IUnitReactionManager.h"
#include "game/units/skills/ActiveSkillModel.h"
#include "game/units/skills/IActiveSkill.h"
#include "game/units/skills/IActiveSkillsManager.h"
#include "game/units/state/IUnitState.h"
#include "game/units/stats/HealthSystem.h"

namespace game {

DESCRIBE(UnitAndCondition, AndConditions)
DESCRIBE(UnitOrCondition, OrConditions)
DESCRIBE(UnitAttributesCondition, AttributesCondition)
DESCRIBE(UnitFalseCondition)
DESCRIBE(UnitHasActiveReactionsCondition)
DESCRIBE(UnitHealthCondition, Health)
DESCRIBE(IsTeamCondition, isPlayer, role)
DESCRIBE(UnitSkillAvailableCondition, skill, state)
DESCRIBE(UnitConditionPreset, Condition)
DESCRIBE(CanPierceDamageCondition, attributesCondition, attackCondition)
DESCRIBE(CanPierceDamageAndCondition, AndConditions)
DESCRIBE(CanPierceDamageOrCondition, OrConditions)

bool UnitAndCondition::IsPassed(IUnit* unit) const {
    return std::all_of(AndConditions.begin(), AndConditions.end(),
                       [unit](const auto& condition) { return condition != nullptr && condition->IsPassed(unit); });
}

bool UnitOrCondition::IsPassed(IUnit* unit) const {
    for (const auto& condition : OrConditions) {
        if (condition == nullptr) return false;
        if (condition->IsPassed(unit)) return true;
    }
    return false;
}

bool UnitAttributesCondition::IsPassed(IUnit* unit) const {
    return AttributesCondition->IsPassed(unit->State()->Attributes()->Attributes());
}

bool UnitHasActiveReactionsCondition::IsPassed(IUnit* unit) const {
    return unit->CombatManager()->ReactionManager()->HasActive();
}

bool UnitHealthCondition::IsPassed(IUnit* unit) const { return unit->Health()->Normalize() > Health; }

bool IsTeamCondition::IsPassed(IUnit* unit) const {
    return unit->IsPlayer() ? isPlayer : unit->NpcController()->Role() == role;
}

bool UnitSkillAvailableCondition::IsPassed(IUnit* unit) const {
    IActiveSkill* owned = unit->CombatManager()->ActiveSkills()->Get(*skill);
    bool isAvailable = owned != nullptr && owned->IsAvailable(skill->skillFamily, ButtonState::None);
    return isAvailable == (state == SkillAvailabilityState::Available);
}

bool CanPierceDamageCondition::IsPassed(IUnit* unit, std::span<const DamageAttribute> damageAttributes) const {
    if (attributesCondition != nullptr && !attributesCondition->IsPassed(unit)) return false;
    return attackCondition == nullptr || attackCondition->IsPassed(damageAttributes);
}

bool CanPierceDamageAndCondition::IsPassed(IUnit* unit, std::span<const DamageAttribute> damageAttributes) const {
    return std::all_of(AndConditions.begin(), AndConditions.end(),
                       [&](const auto& condition) { return condition->IsPassed(unit, damageAttributes); });
}

bool CanPierceDamageOrCondition::IsPassed(IUnit* unit, std::span<const DamageAttribute> damageAttributes) const {
    return std::any_of(OrConditions.begin(), OrConditions.end(),
                       [&](const auto& condition) { return condition->IsPassed(unit, damageAttributes); });
}

}  // namespace game
