/*
 * Makes a unit hit back at whoever struck it last. Enemy works the target out anew from the damage
 * memory for each call, and OnUpdate uses it to decide whether to start a skill.
 */
#include "game/Yard/YardFighter.h"

#include "engine/loop/Clock.h"
#include "engine/scene/SceneObject.h"
#include "game/Units/CoreUnit/Attributes/IUnitAttributesState.h"
#include "game/Units/CoreUnit/Combat/ICombatManager.h"
#include "game/Units/CoreUnit/Damage/DamageObject.h"
#include "game/Units/CoreUnit/IDamagable.h"
#include "game/Units/CoreUnit/IUnit.h"
#include "game/Units/CoreUnit/Skills/IActiveSkill.h"
#include "game/Units/CoreUnit/Skills/IActiveSkillsManager.h"
#include "game/Units/CoreUnit/State/IUnitState.h"
#include "game/Units/CoreUnit/UnitUtils.h"
#include "game/Units/IDamagableMemory.h"

namespace game {

DESCRIBE_DERIVED(YardFighter, UnitComponent, pause, giveUpDistance)

IUnit* YardFighter::Enemy() const {
    const DamageObject* last = Object().Get<IDamagable>()->DamagableMemory()->LastReceivedDamage();
    IUnit* enemy = last == nullptr ? nullptr : last->TemporaryData().Inflictor.Get();
    // A dead attacker is no enemy, so the fighter calms down after a kill.
    if (enemy == nullptr || enemy->State()->Attributes()->HasAny(UnitAttributesUtility::DeadAttributes)) return nullptr;
    // At exactly giveUpDistance the enemy still counts.
    return UnitUtils::DistanceBetweenCenters(Unit(), enemy) > giveUpDistance ? nullptr : enemy;
}

void YardFighter::OnUpdate() {
    IActiveSkillsManager* skills = Unit()->CombatManager()->ActiveSkills();
    // While skills are barred the time moves along, so a full pause follows once they are allowed
    // again.
    if (!Unit()->CanUseSkill()) _nextAttack = Clock::Time() + pause;
    if (skills->HasRunningSkill() || Clock::Time() < _nextAttack || Enemy() == nullptr) return;
    // Set before a skill is picked, so a try that finds none available waits too.
    _nextAttack = Clock::Time() + pause;
    for (IActiveSkill* skill : skills->AllSkills()) {
        if (!skill->IsAvailable(skill->Family(), ButtonState::None)) continue;
        skill->Use(ButtonState::None);
        return;
    }
}

}  // namespace game
