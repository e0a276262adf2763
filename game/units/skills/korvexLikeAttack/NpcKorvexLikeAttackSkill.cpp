#include "game/units/skills/korvexLikeAttack/NpcKorvexLikeAttackSkill.h"

#include "engine/loop/Clock.h"
#include "engine/loop/Waits.h"
#include "engine/scene/SceneObject.h"
#include "game/units/IUnit.h"
#include "game/units/body/IUnitBody.h"
#include "game/units/movement/IUnitMovement.h"
#include "game/units/npc/IEnemySensor.h"

namespace game {

IUnit* NpcKorvexLikeAttackSkill::SelectTarget() {
    for (const IEnemySensor* sensor : UnitBody->Transform()->Object().GetAllInChildren<IEnemySensor>(true)) {
        if (IUnit* enemy = sensor->Enemy()) return enemy;
    }
    return nullptr;
}

void NpcKorvexLikeAttackSkill::FinalizeSkill() {
    Unit->Movement()->StopMove();
    AbstractKorvexLikeAttackSkill::FinalizeSkill();
}

Routine NpcKorvexLikeAttackSkill::SkillSequence() {
    const Ref<IUnit> target = SelectTarget();
    if (!target) {
        Interrupt();
        co_return;
    }
    co_await CloseIn(target);
    SetSpeedLimit(BlowSpeed);
    co_await ComboAttackSequence();
    SkillComplete();
}

// It runs until it is there, or until somebody interrupts it.
Routine NpcKorvexLikeAttackSkill::CloseIn(Ref<IUnit> target) {
    BeginDashCombo(target.Get());
    while (DistanceTo(target.Get()) > Data.meleeAttackDistance) {
        MoveTo(target.Get());
        co_await NextFrame{};
    }
    EndMove();
    ContinueAttack = true;
}

Routine NpcKorvexLikeAttackSkill::PlayAttackAnimation(float attackDuration, bool isUnitMove) {
    while (attackDuration > 0) {
        attackDuration -= Clock::Delta();
        const Ref<IUnit> target = ComboState->ClosestTarget;
        if (target) TryStrafeToClosestEnemy(isUnitMove, target.Get());
        co_await NextFrame{};
        if (target && DistanceTo(target.Get()) > Data.meleeAttackDistance) {
            MoveTo(target.Get());
        } else {
            Unit->Movement()->StopMove();
        }
    }
}

}  // namespace game
