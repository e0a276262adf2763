/*
 * Lets an area start actions on the units that touch it. The collider passes a unit that enters,
 * or whose character controller hits it, to the enter list, and one that escapes to the exit list.
 * A list tries its actions in order, and a skill action makes the unit use one of its own active
 * skills if the launch condition passes.
 */
#include "game/units/detectors/UnitDetectorArea.h"

#include "engine/physics/CharacterController.h"
#include "engine/scene/SceneObject.h"
#include "game/units/IUnit.h"
#include "game/units/attributes/Conditions.h"
#include "game/units/combat/ICombatManager.h"
#include "game/units/skills/ActiveSkillModel.h"
#include "game/units/skills/IActiveSkill.h"
#include "game/units/skills/IActiveSkillsManager.h"

namespace game {

DESCRIBE(IUnitDetectorAreaAction)
DESCRIBE(UnitDetectorAreaActions, tryStartAll, actions)
DESCRIBE_DERIVED(UnitDetectorAreaSkillAction, IUnitDetectorAreaAction, launchCondition, stopAllSkills, skillModel)
DESCRIBE(UnitDetectorAreaCollider, enterActions, exitActions)

bool UnitDetectorAreaActions::TryStart(IUnit* unit) const {
    bool hasStarted = false;
    for (const auto& action : actions) {
        hasStarted |= action->TryStart(unit);
        // With tryStartAll off, three actions that would give false, true, true end after the
        // second; with it on, the third is tried as well.
        if (hasStarted && !tryStartAll) break;
    }
    return hasStarted;
}

bool UnitDetectorAreaSkillAction::TryStart(IUnit* unit) const {
    if (launchCondition != nullptr && !launchCondition->IsPassed(unit)) return false;
    IActiveSkillsManager* skills = unit->CombatManager()->ActiveSkills();
    IActiveSkill* skill = skills->Get(*skillModel);
    if (skill == nullptr) return false;  // it hasn't learnt the skill
    // Comes after both checks, so a unit that can't use the skill keeps its current ones running.
    if (stopAllSkills) skills->InterruptAll();
    skill->Use(ButtonState::None);
    return true;
}

void UnitDetectorAreaCollider::UnitEntered(IUnit* unit) {
    if (enterActions != nullptr) enterActions->TryStart(unit);
}
void UnitDetectorAreaCollider::UnitEscaped(IUnit* unit) {
    if (exitActions != nullptr) exitActions->TryStart(unit);
}
void UnitDetectorAreaCollider::OnControllerHit(CharacterController& by) {
    if (auto* unit = by.Object().Get<IUnit>()) UnitEntered(unit);
}

}  // namespace game
